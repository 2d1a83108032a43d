import type { FieldsOf, Services } from 'contract'
import type { Education, JobState, VitaeAdminInfo, WorkingYears } from 'contract/vq/resumes'
import { abilities, educations, jobStates, workingYears } from 'records/vq/resumes'
import { area, Refusal, Reply, requireOwn, type Data } from '../shared/request/area'
import { mobileNumber } from '../shared/person/codes'
import { ownPaper } from '../shared/request/papers'
import type { Person } from '../shared/request/people'
import { validText } from '../shared/request/typed'
import { ownFile } from '../shared/request/uploads'
import { categoryById } from './position-categories'
import { mayRead, nameFor } from './resume-privacy'
import { ageOf, resumeEntries, resumeOf, resumes, type Resume } from './resumes'

const { route } = area('vq')

const NO_RESUME = 500

/** The résumé, as shown to its owner. */
function ownRecord(resume: Resume, me: Person): VitaeAdminInfo {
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
const own = (me: Person) => {
  const resume = resumeOf(me.id)
  if (!resume) throw new Refusal('请先完善个人简历', NO_RESUME)
  return resume
}

route('GET vitae/enterVitaeHome', ({ me }) => {
  const { header, name, intentions, imageList = [], state } = own(me)
  return { header, name, state: state as JobState, intentions: intentions.join('、'), images: imageList }
})
route('GET vitae/getVitaeAdminInfo', ({ me }) => ownRecord(own(me), me))

const text = (data: Data, field: string, most: number) => validText(data[field], most)
const among = (values: string[], value: unknown, reason: string) => {
  if (!values.includes(String(value))) throw new Refusal(reason)
  return String(value)
}

/** Checks each field on its own: pages send one, several or all of them. */
const fields: Record<
  FieldsOf<Services['POST vitae/saveVitaeAdminInfo'], 'age memberPhone'>,
  (data: Data, me: Person) => Partial<Resume>
> = {
  name: (data) => {
    if (!text(data, 'name', 20)) throw new Refusal('请输入姓名')
    return { name: text(data, 'name', 20) }
  },
  sex: ({ sex }) => ({ sex: sex === '女' ? '女' : '男' }),
  phone: ({ phone }) => ({ phone: mobileNumber(phone) }),
  wxCode: (data) => ({ wxCode: text(data, 'wxCode', 30) }),
  birthday: (data) => ({ birthday: text(data, 'birthday', 10) }),
  nationality: (data) => ({ nationality: text(data, 'nationality', 20) }),
  education: ({ education }) => ({ education: among(educations, education, '请选择学历') }),
  joinJobTime: ({ joinJobTime }) => ({ joinJobTime: among(workingYears, joinJobTime, '请选择参加工作时间') }),
  state: ({ state }) => (state ? { state: among(jobStates, state, '请选择求职状态') } : {}),
  header: ({ header }) => ({ header: ownFile(header) }),
  myInfo: (data) => ({ myInfo: text(data, 'myInfo', 500) }),
  imageList: ({ imageList }) => ({
    imageList: (Array.isArray(imageList) ? imageList : []).map(ownFile).filter(Boolean).slice(0, 6),
  }),
  idcardFrount: ({ idcardFrount }, me) => ({ idcardFrount: ownPaper(idcardFrount, me) }),
  idcardVerso: ({ idcardVerso }, me) => ({ idcardVerso: ownPaper(idcardVerso, me) }),
  annexVitae: ({ annexVitae }, me) => ({ annexVitae: annexVitae ? ownPaper(annexVitae, me) : '' }),
}
const EMPTY = { name: '', birthday: '', education: '', joinJobTime: '', wxCode: '', annexVitae: '', intentions: [] }

route('POST vitae/saveVitaeAdminInfo', ({ me, data }) => {
  const sent = Object.entries(fields).filter(([field]) => (data as Data)[field] !== undefined)
  const changes: Partial<Resume> = Object.assign({}, ...sent.map(([, read]) => read(data, me)))
  const known = data.id ? requireOwn(resumes, data.id, me) : resumeOf(me.id)
  if (!known && !changes.name) throw new Refusal('请输入姓名')
  // The page showed an empty form because the résumé couldn't be loaded. Saving it would overwrite the résumé.
  if (known && !data.id) throw new Refusal('您已经有简历了，请重新打开后修改')
  if (known) resumes.change(known.id, changes)
  else resumes.add({ ...EMPTY, state: jobStates[0], header: me.header, ...changes, personId: me.id })
  return new Reply('保存成功')
})

type Rule = (data: Data) => unknown
const line: (field: string, most?: number) => Rule =
  (field, most = 60) =>
  (data) => {
    if (!text(data, field, most)) throw new Refusal('请填写完整')
    return text(data, field, most)
  }
const free: (field: string, most: number) => Rule = (field, most) => (data) => text(data, field, most)
const month: (field: string) => Rule = (field) => (data) => {
  if (!/^\d{4}-\d\d$/.test(String(data[field]))) throw new Refusal('请选择时间段')
  return data[field]
}
const choice: (field: string, values: string[]) => Rule = (field, values) => (data) =>
  among(values, data[field], '请填写完整')
const rows = (list: unknown) => (Array.isArray(list) ? (list as (Record<string, unknown> | null)[]) : [])
const period = {
  startTime: month('startTime'),
  endTime: (data: Data) => {
    if (String(data.endTime) < String(data.startTime)) throw new Refusal('结束日期不能早于起始日期')
    return month('endTime')(data)
  },
}

type Kind = 'Intention' | 'JobExperience' | 'EducationExperience' | 'ProjectExperience' | 'Skill' | 'Language'
/** The sections of a résumé by the last part of their paths, with a check for each field of their entries. */
const kinds = {
  Intention: {
    intentionJobList: ({ intentionJobList }) => {
      const chosen = rows(intentionJobList).flatMap((row) => categoryById(row?.id) ?? [])
      if (!chosen.length) throw new Refusal('请选择期望职位')
      return chosen.slice(0, 5)
    },
    intentionCityList: ({ intentionCityList }) =>
      rows(intentionCityList)
        .slice(0, 3)
        .map((row) => ({ city: validText(row?.city, 20), cityid: validText(row?.cityid, 6) })),
    intentionSalaryLow: line('intentionSalaryLow', 8),
    intentionSalaryUp: line('intentionSalaryUp', 8),
  },
  JobExperience: {
    ...period,
    companyName: line('companyName'),
    positionName: line('positionName', 20),
    jobContent: line('jobContent', 20_000),
  },
  EducationExperience: {
    ...period,
    schoolName: line('schoolName'),
    education: choice('education', educations),
    majorName: line('majorName'),
    experienceInSchool: line('experienceInSchool', 500),
  },
  ProjectExperience: {
    ...period,
    projectName: line('projectName'),
    positionName: line('positionName', 20),
    jobContent: line('jobContent', 20_000),
    jobContent2: free('jobContent2', 20_000),
  },
  Skill: {
    skillName: line('skillName', 30),
    level: choice('level', abilities),
    usedYear: choice('usedYear', ['1', '2', '3', '4', '5', '6']),
  },
  Language: {
    language: line('language', 20),
    listenSpeakAbility: choice('listenSpeakAbility', abilities),
    readWriteAbility: choice('readWriteAbility', abilities),
    examinationCertificate: line('examinationCertificate', 60),
  },
} satisfies { [Section in Kind]: Record<FieldsOf<Services[`POST vitae/saveVitae${Section}`], 'vitaeId'>, Rule> }

/** Entries of a section, the latest start date first. */
const entriesOf = (vitaeId: string, kind: Kind) =>
  resumeEntries
    .find({ vitaeId, kind }, { newest: true })
    .toSorted((a, b) => String(b.fields.startTime ?? '').localeCompare(String(a.fields.startTime ?? '')))
    .map(({ id, fields }) => ({ ...fields, id, vitaeId })) as never[]

for (const kind of Object.keys(kinds) as Kind[]) {
  const rules: Record<string, Rule> = kinds[kind]
  route(`GET vitae/getVitae${kind}List`, ({ me }) => entriesOf(own(me).id, kind))
  route(`POST vitae/saveVitae${kind}`, ({ me, data }) => {
    const { id: vitaeId } = own(me)
    const fields = Object.fromEntries(Object.entries(rules).map(([field, read]) => [field, read(data)]))
    if (data.id) resumeEntries.change(requireOwn(resumeEntries, data.id, me).id, { fields })
    else resumeEntries.add({ personId: me.id, vitaeId, kind, fields })
    // Recruiters search by the names of the wanted positions.
    if (kind === 'Intention') {
      const wanted = resumeEntries
        .find({ vitaeId, kind })
        .flatMap((entry) => entry.fields.intentionJobList as { name: string }[])
      resumes.change(vitaeId, { intentions: [...new Set(wanted.map(({ name }) => name))] })
    }
    return new Reply('保存成功')
  })
}

/** The résumé for recruiters, without phone number and attachment, which job seekers share in conversations. */
route('GET vitae/getVitaeInfo', ({ me, data }) => {
  const resume = resumes.get(String(data.vitaeId))
  if (!resume || !mayRead(resume, me.id)) throw new Refusal('该简历已隐藏或不存在')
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
