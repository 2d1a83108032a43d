/*
 * Turns the lists of a résumé into uniform sections for display. `sectionsOf` maps the six lists
 * one by one, and the small helpers above it build the period, salary and note texts from whatever
 * fields an entry has. A missing field therefore leaves no stray separator. A missing list gives a
 * section without entries, which `isLoaded` tells apart from a list that is really empty.
 */
import type { VitaeAdminInfo, WholeResume } from 'contract/vq/resumes'

export interface ResumeEntry {
  id: string
  /**
   * The object from the résumé list itself, not a copy, so a change to it also changes the résumé.
   */
  record: object
  title: string
  /** The period, or the expected salary. */
  time?: string
  /**
   * Can hold empty strings: a note whose parts are all missing keeps its place in the array.
   */
  notes: string[]
  /**
   * Left out for intentions, skills and languages, which have no long text.
   */
  texts?: { heading?: string; html: string }[]
}
export interface ResumeSection {
  title: string
  page: string
  hint: string
  /**
   * True for an empty list as well, because `Boolean([])` is true. False if the list is null or
   * undefined.
   */
  isLoaded: boolean
  entries: ResumeEntry[]
}

type Part = string | number | null | undefined
/**
 * Drops null, undefined and empty strings before joining, but keeps the number 0: the parts 0,
 * null and 5 with "-" give "0-5".
 */
const joinParts = (separator: string, ...parts: Part[]) => parts.filter((part) => part || part === 0).join(separator)
/** Such as "8000-12000". Empty without a minimum. */
export const expectedSalary = (intention: { intentionSalaryLow?: Part; intentionSalaryUp?: Part }) =>
  intention.intentionSalaryLow ? joinParts('-', intention.intentionSalaryLow, intention.intentionSalaryUp) : ''
/**
 * If one of the two times is missing, the other stands alone without the dash.
 */
const period = ({ startTime, endTime }: { startTime: string; endTime: string }) => joinParts(' - ', startTime, endTime)
/**
 * The default covers the undefined that `?.map` gives when an entry has no such list.
 */
const joinNames = (names: string[] = []) => joinParts(' · ', ...names)
/**
 * The order matters. "&" comes first, or the "&" of a new "&lt;" would be escaped again to
 * "&amp;lt;". Line breaks come last, or the "<" of the inserted "<br>" would be escaped too.
 */
const escaped = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/\n/g, '<br>')

/**
 * `satisfies` checks the sections against `ResumeSection` but keeps the six keys in the type, so
 * `sectionsOf(resume).jobs` is known to exist. The entries are built anew on each call. An
 * education with "本科" and no major gets the note "本科", without the wide spaces.
 */
export const sectionsOf = (resume: WholeResume) =>
  ({
    intentions: {
      title: '求职意向',
      page: '/pages-vq/worker/jianli4',
      hint: '添加您的求职意向',
      isLoaded: Boolean(resume.vitaeIntentions),
      entries: (resume.vitaeIntentions || []).map((record) => ({
        id: record.id,
        record,
        title: joinNames(record.intentionJobList?.map(({ name }) => name)),
        time: expectedSalary(record),
        notes: [joinNames(record.intentionCityList?.map(({ city }) => city))],
      })),
    },
    jobs: {
      title: '工作经验',
      page: '/pages-vq/worker/jianli2',
      hint: '添加您的工作经验',
      isLoaded: Boolean(resume.vitaeJobExperiences),
      entries: (resume.vitaeJobExperiences || []).map((record) => ({
        id: record.id,
        record,
        title: record.companyName,
        time: period(record),
        notes: [record.positionName],
        texts: [{ html: record.jobContent ?? '' }],
      })),
    },
    schools: {
      title: '教育经历',
      page: '/pages-vq/worker/jianli3',
      hint: '投递对学历有要求的职位，添加教育经历很有必要',
      isLoaded: Boolean(resume.vitaeEducationExperiences),
      entries: (resume.vitaeEducationExperiences || []).map((record) => ({
        id: record.id,
        record,
        title: record.schoolName,
        time: period(record),
        notes: [joinParts('\u2002\u2002', record.education, record.majorName)],
        texts: [{ heading: '在校经历', html: escaped(record.experienceInSchool ?? '') }],
      })),
    },
    skills: {
      title: '专业技能',
      page: '/pages-vq/worker/jinengzhengshu',
      hint: '展示你的专业能力',
      isLoaded: Boolean(resume.vitaeSkills),
      entries: (resume.vitaeSkills || []).map((record) => ({
        id: record.id,
        record,
        title: record.skillName,
        notes: [joinParts('，', record.level, record.usedYear && `${record.usedYear}年`)],
      })),
    },
    projects: {
      title: '项目经历',
      page: '/pages-vq/worker/gongzuoneirong',
      hint: '展示你的项目经历',
      isLoaded: Boolean(resume.vitaeProjectExperiences),
      entries: (resume.vitaeProjectExperiences || []).map((record) => ({
        id: record.id,
        record,
        title: record.projectName,
        time: period(record),
        notes: [record.positionName],
        texts: [
          { heading: '项目介绍', html: record.jobContent ?? '' },
          ...(record.jobContent2 ? [{ html: record.jobContent2 }] : []),
        ],
      })),
    },
    languages: {
      title: '语言能力',
      page: '/pages-vq/worker/jianli5',
      hint: '展示你的语言才能',
      isLoaded: Boolean(resume.vitaeLanguages),
      entries: (resume.vitaeLanguages || []).map((record) => ({
        id: record.id,
        record,
        title: record.language,
        notes: [
          joinParts(
            '，',
            record.listenSpeakAbility && `挺熟能力${record.listenSpeakAbility}`,
            record.readWriteAbility && `读写能力${record.readWriteAbility}`,
          ),
          record.examinationCertificate,
        ],
      })),
    },
  }) satisfies Record<string, ResumeSection>

/** Such as "女·30岁·八年经验". */
export const seekerText = ({ sex, age, joinJobTime }: Partial<VitaeAdminInfo>) =>
  [sex, age && `${age}岁`, joinJobTime].filter(Boolean).join('·')
