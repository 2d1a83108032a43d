/*
 * Lets job seekers write their résumé, and serves it to them and to recruiters. The personal data
 * is one row in `resumes`, checked by the functions in `fields`, while jobs, skills and the like
 * are rows in `resumeEntries`, checked by the rules in `sections`. A loop registers a route for
 * reading and one for saving each section. The résumé has to exist before any entry, as entries
 * are stored under its id. Recruiters get a reduced copy if `canOpenResume` permits it.
 */
import type { FieldsOf, Services } from 'contract'
import type { Education, JobState, VitaeAdminInfo, WorkingYears } from 'contract/vq/resumes'
import { abilities, educations, jobStates, workingYears } from 'records/vq/resumes'
import { area, Refusal, Reply, requireOwn, type Data } from '../shared/request/area'
import { validMobileNumber } from '../shared/person/codes'
import { ownPaper } from '../shared/request/papers'
import type { Person } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { localFile } from '../shared/request/uploads'
import { categoryById } from './position-categories'
import { canOpenResume, nameFor } from './resume-privacy'
import { ageOf, resumeEntries, resumeOf, resumes, type Resume } from './resumes'
import { updateRecruiters } from './shared-phones'

const { route } = area('vq')

const NO_RESUME = 500

/**
 * Fills gaps in the stored row for the owner's form. A résumé without a phone number shows the
 * account's, and `memberPhone` is the account's number in any case. The fallbacks apply to missing
 * values only, so a stored empty text stays empty.
 */
function resumeForOwner(resume: Resume, me: Person): VitaeAdminInfo {
  const { id, name, phone, wxCode, birthday, header, state, annexVitae } = resume
  return {
    id,
    name,
    sex: resume.sex ?? '男',
    phone: phone ?? me.phone,
    wxCode,
    birthday,
    nationality: resume.nationality ?? '',
    education: resume.education as Education,
    joinJobTime: resume.joinJobTime as WorkingYears,
    idcardFrount: resume.idcardFrount ?? '',
    idcardVerso: resume.idcardVerso ?? '',
    header,
    state: state as JobState,
    myInfo: resume.myInfo ?? '',
    imageList: resume.imageList ?? [],
    annexVitae,
    age: ageOf(birthday),
    memberPhone: me.phone,
  }
}
const requireResume = (me: Person) => {
  const resume = resumeOf(me.id)
  if (!resume) throw new Refusal('请先完善个人简历', NO_RESUME)
  return resume
}

route('GET vitae/enterVitaeHome', ({ me }) => {
  const { header, name, intentions, imageList = [], state } = requireResume(me)
  return { header, name, state: state as JobState, intentions: intentions.join('、'), images: imageList }
})
route('GET vitae/getVitaeAdminInfo', ({ me }) => resumeForOwner(requireResume(me), me))

const text = (data: Data, field: string, maxLength: number) => validText(data[field], maxLength)
/**
 * Compares and returns the value as text, so the number 3 matches a listed '3' and is stored as
 * '3'.
 */
const validChoice = (values: string[], value: unknown, reason: string) => {
  if (!values.includes(String(value))) throw new Refusal(reason)
  return String(value)
}

/** Checks the fields of a résumé one by one, as pages may send only some of them. */
const fields: Record<
  FieldsOf<Services['POST vitae/saveVitaeAdminInfo'], 'age memberPhone'>,
  (data: Data, me: Person) => Partial<Resume>
> = {
  name: (data) => {
    if (!text(data, 'name', 20)) throw new Refusal('请输入姓名')
    return { name: text(data, 'name', 20) }
  },
  // Anything but '女' is stored as '男' instead of being refused.
  sex: ({ sex }) => ({ sex: sex === '女' ? '女' : '男' }),
  phone: ({ phone }) => ({ phone: validMobileNumber(phone) }),
  wxCode: (data) => ({ wxCode: text(data, 'wxCode', 30) }),
  birthday: (data) => ({ birthday: text(data, 'birthday', 10) }),
  nationality: (data) => ({ nationality: text(data, 'nationality', 20) }),
  education: ({ education }) => ({ education: validChoice(educations, education, '请选择学历') }),
  joinJobTime: ({ joinJobTime }) => ({ joinJobTime: validChoice(workingYears, joinJobTime, '请选择参加工作时间') }),
  // An empty state is left out of the changes, so the stored one stays.
  state: ({ state }) => (state ? { state: validChoice(jobStates, state, '请选择求职状态') } : {}),
  header: ({ header }) => ({ header: localFile(header) }),
  myInfo: (data) => ({ myInfo: text(data, 'myInfo', 500) }),
  // Anything but a list counts as no images. Items that `localFile` turns into an empty value are
  // dropped before the cut, so they don't use up any of the six places.
  imageList: ({ imageList }) => ({
    imageList: (Array.isArray(imageList) ? imageList : []).map(localFile).filter(Boolean).slice(0, 6),
  }),
  idcardFrount: ({ idcardFrount }, me) => ({ idcardFrount: ownPaper(idcardFrount, me) }),
  idcardVerso: ({ idcardVerso }, me) => ({ idcardVerso: ownPaper(idcardVerso, me) }),
  // An empty value clears the attachment, without a check by `ownPaper`.
  annexVitae: ({ annexVitae }, me) => ({ annexVitae: annexVitae ? ownPaper(annexVitae, me) : '' }),
}
/**
 * Start values for a new résumé, as the first save may bring little more than a name. The fields
 * that were sent overwrite them.
 */
const EMPTY = {
  name: '',
  birthday: '',
  education: '',
  joinJobTime: '',
  wxCode: '',
  annexVitae: '',
  intentions: [],
  state: '',
}

route('POST vitae/saveVitaeAdminInfo', ({ me, data }) => {
  // Only `undefined` means that a field wasn't sent. A missing name leaves the stored one alone,
  // while an empty name is checked and refused.
  const sent = Object.entries(fields).filter(([field]) => (data as Data)[field] !== undefined)
  // All the fields sent are checked before anything is written, so one bad value leaves the whole
  // résumé unchanged.
  const changes: Partial<Resume> = Object.assign({}, ...sent.map(([, read]) => read(data, me)))
  const existing = data.id ? requireOwn(resumes, data.id, me) : resumeOf(me.id)
  if (!existing && !changes.name) throw new Refusal('请输入姓名')
  // Without an id, the page hasn't loaded the existing résumé, and saving would overwrite it.
  if (existing && !data.id) throw new Refusal('您已经有简历了，请重新打开后修改')
  if (existing) resumes.change(existing.id, changes)
  else resumes.add({ ...EMPTY, header: me.header, ...changes, personId: me.id })
  // Runs only if a phone number was sent. The account's number stands in for a résumé that has
  // none.
  if (changes.phone) updateRecruiters(me.id, existing?.phone ?? me.phone, changes.phone)
  return new Reply('保存成功')
})

/**
 * Reads one field of the request and returns the value to store, or throws a `Refusal`.
 */
type Rule = (data: Data) => unknown
const requiredText: (field: string, maxLength?: number) => Rule =
  (field, maxLength = 60) =>
  (data) => {
    if (!text(data, field, maxLength)) throw new Refusal('请填写完整')
    return text(data, field, maxLength)
  }
const optionalText: (field: string, maxLength: number) => Rule = (field, maxLength) => (data) =>
  text(data, field, maxLength)
/**
 * The fixed width lets months be compared as text, which `endTime` below and the sorting in
 * `entriesOf` rely on.
 */
const month: (field: string) => Rule = (field) => (data) => {
  if (!/^\d{4}-\d\d$/.test(String(data[field]))) throw new Refusal('请选择时间段')
  return data[field]
}
const choice: (field: string, values: string[]) => Rule = (field, values) => (data) =>
  validChoice(values, data[field], '请填写完整')
/**
 * Treats anything but a list as empty. The items can still be null, so callers read them with
 * `row?.`.
 */
const rows = (list: unknown) => (Array.isArray(list) ? (list as (Record<string, unknown> | null)[]) : [])
const period = {
  startTime: month('startTime'),
  // As text, '2023-09' comes before '2024-01', and equal months are allowed. `startTime` stands
  // first in `period`, so its format has been checked by the time this runs.
  endTime: (data: Data) => {
    if (String(data.endTime) < String(data.startTime)) throw new Refusal('结束日期不能早于起始日期')
    return month('endTime')(data)
  },
}

/**
 * These names become part of the route paths and are stored as the `kind` of each entry. Renaming
 * one would change its routes and leave its stored entries unfound.
 */
type Kind = 'Intention' | 'JobExperience' | 'EducationExperience' | 'ProjectExperience' | 'Skill' | 'Language'
/** Validation rules for the entries of a résumé, such as jobs and skills, by section. */
const sections = {
  Intention: {
    // Only the ids are taken from the request; the rest comes from the category. Unknown ids
    // disappear, as `flatMap` adds nothing for an empty list, so two known ids and one unknown
    // give two jobs. The entry is refused only if none is left.
    intentionJobList: ({ intentionJobList }) => {
      const chosen = rows(intentionJobList).flatMap((row) => categoryById(row?.id) ?? [])
      if (!chosen.length) throw new Refusal('请选择期望职位')
      return chosen.slice(0, 5)
    },
    // Cities are optional: without a list, an empty one is stored. Beyond three, the rest is
    // dropped without a refusal.
    intentionCityList: ({ intentionCityList }) =>
      rows(intentionCityList)
        .slice(0, 3)
        .map((row) => ({ city: validText(row?.city, 20), cityid: validText(row?.cityid, 6) })),
    intentionSalaryLow: requiredText('intentionSalaryLow', 8),
    intentionSalaryUp: requiredText('intentionSalaryUp', 8),
  },
  JobExperience: {
    ...period,
    companyName: requiredText('companyName'),
    positionName: requiredText('positionName', 20),
    jobContent: requiredText('jobContent', 20_000),
  },
  EducationExperience: {
    ...period,
    schoolName: requiredText('schoolName'),
    education: choice('education', educations),
    majorName: requiredText('majorName'),
    experienceInSchool: requiredText('experienceInSchool', 500),
  },
  ProjectExperience: {
    ...period,
    projectName: requiredText('projectName'),
    positionName: requiredText('positionName', 20),
    jobContent: requiredText('jobContent', 20_000),
    jobContent2: optionalText('jobContent2', 20_000),
  },
  Skill: {
    skillName: requiredText('skillName', 30),
    level: choice('level', abilities),
    usedYear: choice('usedYear', ['1', '2', '3', '4', '5', '6']),
  },
  Language: {
    language: requiredText('language', 20),
    listenSpeakAbility: choice('listenSpeakAbility', abilities),
    readWriteAbility: choice('readWriteAbility', abilities),
    examinationCertificate: requiredText('examinationCertificate', 60),
  },
} satisfies { [Section in Kind]: Record<FieldsOf<Services[`POST vitae/saveVitae${Section}`], 'vitaeId'>, Rule> }

/** Returns the entries in one section of a résumé, the latest start date first. */
const entriesOf = (vitaeId: string, kind: Kind) =>
  resumeEntries
    .find({ vitaeId, kind }, { newest: true })
    .toSorted((a, b) => String(b.fields.startTime ?? '').localeCompare(String(a.fields.startTime ?? '')))
    .map(({ id, fields }) => ({ ...fields, id, vitaeId })) as never[]

// For 'Skill', this registers `GET vitae/getVitaeSkillList` and `POST vitae/saveVitaeSkill`. A new
// section needs only its rules and its name in `Kind` to get both routes.
for (const kind of Object.keys(sections) as Kind[]) {
  const rules: Record<string, Rule> = sections[kind]
  route(`GET vitae/getVitae${kind}List`, ({ me }) => entriesOf(requireResume(me).id, kind))
  route(`POST vitae/saveVitae${kind}`, ({ me, data }) => {
    const { id: vitaeId } = requireResume(me)
    // Goes through the rules rather than the request, so unknown fields are never stored. Every
    // rule runs on each save, so a page has to send the complete entry even to change one field.
    const fields = Object.fromEntries(Object.entries(rules).map(([field, read]) => [field, read(data)]))
    if (data.id) resumeEntries.change(requireOwn(resumeEntries, data.id, me).id, { fields })
    else resumeEntries.add({ personId: me.id, vitaeId, kind, fields })
    // Copy the names of the wanted positions to the résumé, as recruiters search for them there.
    if (kind === 'Intention') {
      // This has to follow the write above, so that the entry just saved is included. Entries with
      // A and B, and with B and C, give the names A, B and C, as the set removes repeated ones.
      const jobs = resumeEntries
        .find({ vitaeId, kind })
        .flatMap((entry) => entry.fields.intentionJobList as { name: string }[])
      resumes.change(vitaeId, { intentions: [...new Set(jobs.map(({ name }) => name))] })
    }
    return new Reply('保存成功')
  })
}

/** Returns a résumé for recruiters, without phone number and attachment. */
route('GET vitae/getVitaeInfo', ({ me, data }) => {
  const resume = resumes.get(String(data.vitaeId))
  // A hidden résumé and an unknown id get the same answer, so the viewer can't tell which it is.
  if (!resume || !canOpenResume(resume, me.id)) throw new Refusal('该简历已隐藏或不存在')
  // The fields are picked by name, so a field added to `Resume` later reaches recruiters only if
  // it is added here too. The name goes through `nameFor`, which may shorten it.
  const { id, sex = '男', birthday, joinJobTime, header, state, myInfo, imageList } = resume
  return {
    vitaeAdminInfo: {
      name: nameFor(resume, me.id),
      sex,
      age: ageOf(birthday),
      joinJobTime: joinJobTime as WorkingYears,
      header,
      state: state as JobState,
      myInfo,
      imageList,
    },
    vitaeIntentions: entriesOf(id, 'Intention'),
    vitaeJobExperiences: entriesOf(id, 'JobExperience'),
    vitaeEducationExperiences: entriesOf(id, 'EducationExperience'),
    vitaeProjectExperiences: entriesOf(id, 'ProjectExperience'),
    vitaeSkills: entriesOf(id, 'Skill'),
    vitaeLanguages: entriesOf(id, 'Language'),
  }
})
