/*
 * Manages projects and decides who sees them and their business plans. `canSee` governs the
 * project and `canReadPlan` the plan within it; the same pair guards the plan's file, so data and
 * file follow one rule. Forms pass through `validProject` before they are stored. Changes and
 * deletions end with `updateNeedRegions`, because needs copy their region from the project.
 */
import type { Business, StoredFields } from 'contract'
import type { Project as ProjectRecord, ProjectCard, ProjectVideo } from 'contract/frs/projects'
import { area, Refusal, Reply, requireOwn, type Data } from '../shared/request/area'
import { dictionary } from '../shared/text/dictionaries'
import { ownPaper, sharePapersBy } from '../shared/request/papers'
import { authorOf, type Person } from '../shared/request/people'
import { namesOf } from '../shared/place/regions'
import { dayText } from '../shared/time/times'
import { validTexts } from '../shared/request/validation'
import { localFile } from '../shared/request/uploads'
import { companyCard } from './companies'
import { industryNames } from './industries'
import { updateNeedRegions, needs, projects, publications, unexpired, type Project } from './partners'

const { route } = area('frs')

const industryFields = dictionary('2033014246048075777', industryNames)
const amounts = dictionary('2033014657576407041', [
  '10万以内',
  '10-50万',
  '50-100万',
  '100-300万',
  '300-1000万',
  '1000万以上',
])
const teams = dictionary('2033014896634957825', ['1-5人', '6-10人', '11-20人', '21-50人', '50人以上'])
const MAX_MEDIA = 9

/** Returns names such as "江苏省-苏州市-姑苏区". */
export function regionText(code: string) {
  // Levels without a name are left out, so the code of a city gives only province and city.
  const { province, city, district } = namesOf(code)
  return [province, city, district].filter(Boolean).join('-')
}

/**
 * Fields are picked by name because `project` still contains the owner, the plan's address and its
 * visibility, which don't belong on a card.
 */
export const projectCard = ({ id, areaId, createdAt, ...project }: Project): ProjectCard => ({
  id,
  projectName: project.projectName,
  industryField: project.industryField,
  investmentAmount: project.investmentAmount,
  teamNum: project.teamNum,
  imgs: project.imgs,
  videos: project.videos,
  region: regionText(areaId),
  createDate: dayText(createdAt),
})

/** Only the owner and users who offer to invest can read hidden plans. */
const canReadPlan = ({ personId, isVisibility }: Project, me: Person) =>
  isVisibility === '1' ||
  personId === me.id ||
  Boolean(publications.first({ personId: me.id, giveMoney: '1', paidUntil: unexpired() }))

/** Whether a user can see a project. Other users' projects are only visible while partners are wanted for them. */
const canSee = ({ id, personId }: Project, me: Person) =>
  personId === me.id || Boolean(needs.first({ projectId: id, paidUntil: unexpired() }))
// Applies when someone opens a plan's file directly. Several projects may use the same file; one
// that the viewer can see and whose plan they can read is enough.
sharePapersBy((bpFileUrl, viewer) =>
  projects.find({ bpFileUrl }).some((project) => canSee(project, viewer) && canReadPlan(project, viewer)),
)

/**
 * Callers must check `canSee` first. This function only decides about the plan, whose address is
 * left empty for those who can't read it.
 */
function projectFor(project: Project, me: Person): ProjectRecord {
  const { personId, projectDetail, isVisibility, areaId, bpFileUrl } = project
  const { nickname, header } = authorOf(personId)
  return {
    ...projectCard(project),
    projectDetail,
    isVisibility,
    areaId,
    header,
    name: nickname,
    companyName: companyCard(personId).name,
    bpFileUrl: canReadPlan(project, me) ? bpFileUrl : '',
  }
}

/**
 * Returns the complete set of editable fields for both adding and changing, so a field missing
 * from a change isn't kept from the old record.
 */
function validProject(data: Data, me: Person) {
  const texts = validTexts(data, {
    projectName: 40,
    industryField: 20,
    investmentAmount: 20,
    teamNum: 20,
    areaId: 6,
    projectDetail: 200,
  })
  if (!texts.projectName || !texts.projectDetail) throw new Refusal('请完善项目信息')
  if (!industryFields.has(texts.industryField)) throw new Refusal('请选择所属领域')
  if (!amounts.has(texts.investmentAmount)) throw new Refusal('请选择投资金额')
  if (!teams.has(texts.teamNum)) throw new Refusal('请选择项目人数')
  // A code is accepted as soon as its province is known; city and district aren't required.
  if (!namesOf(texts.areaId).province) throw new Refusal('请选择所在地区')
  const sentVideos: ProjectVideo[] = Array.isArray(data.videos) ? data.videos : []
  // A video needs a usable file of its own. A cover without one is dropped, while a video without
  // a cover stays.
  const videos = sentVideos
    .map((video) => ({ cover: localFile(video?.cover), video: localFile(video?.video) }))
    .filter(({ video }) => video)
    .slice(0, MAX_MEDIA)
  // Videos take their places first and images share the rest: 2 videos leave room for 7 images, 9
  // leave none.
  const imgs = (Array.isArray(data.imgs) ? data.imgs : [])
    .map(localFile)
    .filter(Boolean)
    .slice(0, MAX_MEDIA - videos.length)
  // Checked after the filtering, so a form with nothing but unusable files is refused as well.
  if (!imgs.length && !videos.length) throw new Refusal('请上传项目图片/视频')
  // A plan is hidden only by an explicit 0; without a value it is visible.
  return {
    ...texts,
    videos,
    imgs,
    isVisibility: String(data.isVisibility) === '0' ? ('0' as const) : ('1' as const),
    bpFileUrl: ownPaper(data.bpFileUrl, me),
  } satisfies StoredFields<
    Business['POST vaxiprojectinfo' | 'PUT vaxiprojectinfo'],
    'region priovinceName priovinceId citiesName citiesId areaName'
  >
}

route('GET vaxiprojectinfo/list', ({ me }) => projects.find({ personId: me.id }, { newest: true }).map(projectCard))
route('GET vaxiprojectinfo/getInfo', ({ me, data }) => {
  const project = projects.get(String(data.id))
  // A missing project and one the person can't see get the same refusal, so the answer doesn't
  // tell which it was.
  if (!project || !canSee(project, me)) throw new Refusal('项目不存在或已下架')
  return projectFor(project, me)
})
route('POST vaxiprojectinfo', ({ me, data }) => {
  projects.add({ ...validProject(data, me), personId: me.id })
  return new Reply('保存成功')
})
route('PUT vaxiprojectinfo', ({ me, data }) => {
  projects.change(requireOwn(projects, data.id, me).id, validProject(data, me))
  // The district may have changed, and the person's needs hold a copy of it.
  updateNeedRegions(me.id)
  return new Reply('保存成功')
})
route('DELETE vaxiprojectinfo', ({ me, data }) => {
  const { id } = requireOwn(projects, data.id, me)
  projects.remove({ id })
  // Needs outlive their project and only lose the link. Their region then falls back to the
  // company's address or the person's region. Updating the owner's needs is enough, because a need
  // can only be linked to a project of the same person.
  for (const need of needs.find({ projectId: id })) needs.change(need.id, { projectId: '' })
  updateNeedRegions(me.id)
})
