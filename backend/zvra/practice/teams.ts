/*
 * Lets doctors create teams, invite other doctors and answer invitations, and lists the people
 * whom a user has invited. The creator becomes the first member, and members may invite further
 * doctors. An invitation waits for up to seven days; accepting it adds the doctor with the
 * departments that the inviter chose. Expiry isn't stored but worked out on reading, so
 * `statusOf`, not the `status` field, tells whether an invitation is still open.
 */
import type { Business, StoredFields } from 'contract'
import type { InvitedPerson, TeamInvitation } from 'contract/zvra/invitations'
import { HOSPITAL_TYPES, LEVELS } from 'records/zvra/hospitals'
import { subdepartmentNames } from 'records/zvra/departments'
import { DOCTOR, NURSE } from 'records/zvra/providers'
import { area, pagination, Refusal, Reply, requireOwn } from '../../shared/request/area'
import { mayNotifyOfInvitation, notify } from '../../shared/talk/notices'
import { ownPapers } from '../../shared/request/papers'
import { authorOf, people, type Person } from '../../shared/request/people'
import { maskedPhone, findByPhone, visiblePhone } from '../../shared/person/phone-numbers'
import { namesOf } from '../../shared/place/regions'
import { table, type Row } from '../../shared/store'
import { DAY } from '../../shared/time/paid-periods'
import { dayText } from '../../shared/time/times'
import { validText } from '../../shared/request/validation'
import { localFile } from '../../shared/request/uploads'
import { departmentsIn, treeOf } from '../departments'
import { hospitals, addMember, members, recordOf } from '../hospitals'
import { providerOf } from '../providers'

const { route } = area('zvra')

const MAX_PAPERS = 3
route('POST hospital', ({ me, data }) => {
  const doctor = providerOf(me.id, DOCTOR)
  if (!doctor) throw new Refusal('请先注册成为在线医生')
  const text = (field: 'name' | 'address' | 'introduction', maxLength: number) => validText(data[field], maxLength)
  const papers = ownPapers(data.zizhiImage, me)
  // All fields in this object are required, including at least one paper. `areaId` ends up empty
  // or undefined if no province is found for the code, so an unknown region is refused too.
  const hospital = {
    name: text('name', 40),
    address: text('address', 200),
    introduction: text('introduction', 500),
    header: localFile(data.header),
    level: LEVELS.find((level) => level === data.level),
    hospitalType: HOSPITAL_TYPES.find((type) => type === data.hospitalType),
    zizhiImage: papers.slice(0, MAX_PAPERS).join(),
    areaId: namesOf(String(data.areaId)).province && String(data.areaId),
  } satisfies StoredFields<Business['POST zvra/hospital'], 'provinceId cityId longitude latitude'>
  if (!Object.values(hospital).every(Boolean)) throw new Refusal('请完善团队信息')
  // A position is optional and therefore stays out of the check above. If one coordinate is
  // missing, both are left undefined.
  const place = data.latitude && data.longitude ? [Number(data.latitude), Number(data.longitude)] : []
  const [latitude, longitude] = place
  const { id: hospitalId } = hospitals.add({
    ...(hospital as { [Field in keyof typeof hospital]: NonNullable<(typeof hospital)[Field]> }),
    latitude,
    longitude,
    creatorId: me.id,
    departments: [],
  })
  // Inviting requires a membership, so without this the creator couldn't invite anyone to the new
  // team.
  addMember(hospitalId, doctor, doctor.departments)
  return new Reply('创建成功')
})
/** Lists the teams that the user has joined, but not created. */
route('GET hospital/getMyTeamList', ({ me, data }) => {
  const myTeams = members
    .find({ personId: me.id }, { newest: true })
    .map(({ hospitalId }) => hospitals.get(hospitalId)!)
  // Filtering comes before paging, so that `total` and the pages count the same teams.
  const teams = myTeams.filter((team) => team.creatorId !== me.id)
  const { limit, offset } = pagination(data)
  return { list: teams.slice(offset, offset + limit).map((team) => recordOf(team)), total: teams.length }
})

/** An invitation to join a team. `personId` is the invited doctor. */
interface Invitation extends Row {
  personId: string
  inviterId: string
  hospitalId: string
  departments: string[]
  /**
   * Records only the answer. The fourth state, 3 for expired, comes from `statusOf` and isn't
   * allowed here.
   */
  status: 0 | 1 | 2
}
const invitations = table<Invitation>('team_invitations', 'personId', 'inviterId', 'hospitalId')
const [WAITING, ACCEPTED, IGNORED, EXPIRED] = [0, 1, 2, 3] as const
const VALID_MS = 7 * DAY
/**
 * Only a waiting invitation can expire; an accepted or ignored one keeps its status at any age.
 */
const statusOf = ({ status, createdAt }: Invitation) =>
  status === WAITING && createdAt + VALID_MS < Date.now() ? EXPIRED : status

route('POST hospital/inviteTeam', ({ me, data }) => {
  const hospital = hospitals.get(String(data.hospitalId))
  // An unknown team and a team without this user get the same answer.
  if (!hospital || !members.first({ hospitalId: hospital.id, personId: me.id })) throw new Refusal('您不在该团队中')
  const departments = departmentsIn(data.zvraKeshiDTO)
  if (!departments.length) throw new Refusal('请选择科室')
  const invited = findByPhone(data.mobile, me)
  if (!invited || !providerOf(invited.id, DOCTOR)) throw new Refusal('没有找到使用该手机号的在线医生')
  if (members.first({ hospitalId: hospital.id, personId: invited.id })) throw new Refusal('该医生已在团队中')
  const earlier = invitations.find({ personId: invited.id, hospitalId: hospital.id })
  // Ignored and expired invitations don't block a new one. The stored status of an expired one is
  // still 0, so comparing that directly would block the doctor for good.
  if (earlier.some((invitation) => statusOf(invitation) === WAITING)) throw new Refusal('已经邀请过该医生，请等待回复')
  invitations.add({ personId: invited.id, inviterId: me.id, hospitalId: hospital.id, departments, status: WAITING })
  // The 7 days in this text repeat `VALID_MS`, so the two must change together.
  const answer = '请在7天内到“我的”的“邀请列表”，点右上角的铃铛答复。'
  // A doctor can create many teams.
  const isPushed = mayNotifyOfInvitation('team', me.id, invited.id)
  const text = `${authorOf(me.id).nickname}邀请您加入“${hospital.name}”。${answer}`
  notify(invited.id, 'zvra', '团队邀请', text, { isPushed })
  return new Reply('邀请已发送')
})
route('GET hospital/inviteList', ({ me, data }) => {
  // The query already returns a single page here, so `total` needs a separate count.
  const list = invitations
    .find({ personId: me.id }, { newest: true, ...pagination(data) })
    .map((invitation): TeamInvitation => {
      const { nickname, header } = authorOf(invitation.inviterId)
      const departmentData = treeOf(invitation.departments)
      return {
        id: invitation.id,
        inviterHeader: header,
        invitationMessage: `${nickname}邀请您加入“${hospitals.get(invitation.hospitalId)?.name}”的${subdepartmentNames(departmentData).join('、')}`,
        invitationStatus: statusOf(invitation),
        inviteeDoctorId: providerOf(me.id, DOCTOR)?.id ?? '',
        departmentData,
        hospitalId: invitation.hospitalId,
      }
    })
  return { list, total: invitations.count({ personId: me.id }) }
})
route('POST hospital/acceptTeam', ({ me, data }) => {
  const invitation = requireOwn(invitations, data.id, me)
  const { id, hospitalId, inviterId, departments } = invitation
  // Any value other than 1 counts as ignoring the invitation.
  const isAccepted = Number(data.invitationStatus) === ACCEPTED
  // Must come before the check for waiting: a repeated answer, such as a second tap, then ends
  // quietly instead of being refused, and adds no second membership. It compares the stored
  // status, so this also holds after seven days.
  if (invitation.status === (isAccepted ? ACCEPTED : IGNORED)) return
  if (statusOf(invitation) !== WAITING) throw new Refusal('该邀请已处理或已过期')
  const doctor = providerOf(me.id, DOCTOR)
  // Checked before the status changes, so the invitation stays open until the user has registered.
  if (isAccepted && !doctor) throw new Refusal('请先注册成为在线医生')
  invitations.change(id, { status: isAccepted ? ACCEPTED : IGNORED })
  // The inviter gets a notice only about an acceptance.
  if (!isAccepted) return
  addMember(hospitalId, doctor!, departments)
  notify(inviterId, 'zvra', '团队邀请', `${doctor!.name}已加入“${hospitals.get(hospitalId)!.name}”。`)
})

/** Roles of invited users. The first one that applies is shown. */
const roles: Record<string, (person: Person) => boolean> = {
  医生: ({ id }) => Boolean(providerOf(id, DOCTOR)),
  护士: ({ id }) => Boolean(providerOf(id, NURSE)),
  普通用户: () => true,
}
/**
 * Depends on the order of the keys in `roles`: someone who is both doctor and nurse is shown as
 * 医生. The last role applies to everyone, so a role is always found.
 */
const roleOf = (person: Person) => Object.keys(roles).find((kind) => roles[kind](person)) as InvitedPerson['type']
route('GET user/inviteList', ({ me, data }) => {
  // People count as invited in two ways: by `invitedBy` on their account, dated by its creation,
  // or by a team invitation, dated by when it was sent.
  const registered = people.find({ invitedBy: me.id }).map((person) => ({ person, invitedAt: person.createdAt }))
  const toTeams = invitations
    .find({ inviterId: me.id })
    .flatMap(({ personId, createdAt: invitedAt }) =>
      people.find({ id: personId }).map((person) => ({ person, invitedAt })),
    )
  const invited = [...registered, ...toTeams].sort((a, b) => a.invitedAt - b.invitedAt)
  // A Map keeps the last entry for a key, which after the ascending sort is the latest. Someone
  // who signed up on day 1 and was invited to a team on day 5 appears once, with day 5.
  const users = [...new Map(invited.map((entry) => [entry.person.id, entry])).values()]
    .reverse()
    .filter(({ person }) => !data.type || roleOf(person) === data.type)
  const { limit, offset } = pagination(data)
  // The masked number is sent unless `visiblePhone` gives one for this pair of users.
  const list = users.slice(offset, offset + limit).map(({ person, invitedAt }): InvitedPerson => ({
    id: person.id,
    avatar: person.header,
    name: person.nickname,
    type: roleOf(person),
    phone: visiblePhone(me.id, person.id) || maskedPhone(person.phone),
    date: dayText(invitedAt),
  }))
  return { list, total: users.length }
})
