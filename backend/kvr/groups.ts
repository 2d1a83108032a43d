import type { RelativesGroup } from 'contract/kvr/groups'
import { beforeAccountDeletion } from '../shared/person/account-deletion'
import { area, Refusal, requireOwn } from '../shared/request/area'
import { people, userIdIn, type Person } from '../shared/request/people'
import { idsFromJson, validText } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
import { relativesOf, someone } from './relatives'
import { endTalk, seats, type Seat } from './talks'

const { route } = area('kvr')

interface Group extends Row {
  /** User id of the creator, who alone can rename the group and remove members. */
  ownerId: string
  name: string
}
const groups = table<Group>('kin_groups', 'ownerId')
const ICON = '/pages-kvr/static/qin/group.png'
const MAX_MEMBERS = 200

export const seatIn = (groupId: unknown, { id: personId }: Pick<Person, 'id'>) =>
  seats.first({ talk: String(groupId), groupId: String(groupId), personId })
function ownSeat(groupId: unknown, me: Person): Seat {
  const participant = seatIn(groupId, me)
  if (!participant) throw new Refusal('您不在该群聊中')
  return participant
}
const membersOf = (talk: string) =>
  seats.find({ talk }).flatMap((participant) => {
    const person = people.get(participant.personId)
    return person ? { seat: participant, person } : []
  })
export function groupRow(id: string): RelativesGroup {
  const names = membersOf(id).map(({ seat, person }) => seat.nickname || person.nickname)
  return { id, icon: ICON, qunName: groups.get(id)?.name, qunChengYuanName: names.join('、') }
}

function join(groupId: string, newcomers: string[]) {
  const members = new Set(seats.find({ talk: groupId }).map(({ personId }) => personId))
  const joining = [...new Set(newcomers)].filter((personId) => !members.has(personId))
  if (members.size + joining.length > MAX_MEMBERS) throw new Refusal(`群聊最多${MAX_MEMBERS}人`)
  for (const personId of joining)
    seats.add({ personId, talk: groupId, groupId, peerId: '', nickname: '', unread: 0, lastAt: 0 })
}
export function createGroup(owner: Person, relativeIds: string[], name = ''): string {
  const { id } = groups.add({ ownerId: owner.id, name })
  join(id, [owner.id, ...relativeIds])
  return id
}
function endGroup(id: string) {
  endTalk(id)
  groups.remove({ id })
}
// If the creator's account is deleted, another member becomes the owner. A group without other members is deleted.
beforeAccountDeletion(({ id: ownerId }) => {
  for (const { id: talk } of groups.find({ ownerId })) {
    const heir = seats.find({ talk }).find(({ personId }) => personId !== ownerId)
    if (heir) groups.change(talk, { ownerId: heir.personId })
    else endGroup(talk)
  }
})

/** Only relatives of the caller can be added. */
function relativesIn(given: unknown, me: Person): string[] {
  const own = new Set(relativesOf(me).map(({ id }) => id))
  const ids = idsFromJson(given).map((id) => userIdIn('vj', id))
  if (!ids.length) throw new Refusal('请选择亲友')
  if (ids.some((id) => !own.has(id))) throw new Refusal('只能邀请自己的亲友')
  return ids
}

route('POST qinyouqun/searchByUserId', ({ me }) =>
  seats.find({ personId: me.id }, { newest: true }).flatMap(({ groupId }) => (groupId ? groupRow(groupId) : [])),
)
route('GET qinyouqun/searchByQunId', ({ me, data }) => (seatIn(data.id, me) ? [groupRow(String(data.id))] : []))
route('GET qinyouqun/searchByQunXiangQing', ({ me, data }) => {
  const { id, talk, nickname } = ownSeat(data.qunId, me)
  const { ownerId, name } = groups.get(talk)!
  return {
    qinyouqu: { id, author: userIdIn('kvr', ownerId), qunName: name, beizhu: nickname },
    qinyouquList: membersOf(talk).map(({ seat, person }) => ({
      id: seat.id,
      userId: userIdIn('kvr', person.id),
      icon: person.header,
      name: person.nickname,
      beizhu: seat.nickname,
    })),
  }
})

route('GET qinyouqun/createQun', ({ me, data }) => void createGroup(me, relativesIn(data.list, me)))
route('GET qinyouqun/addQunUser', ({ me, data }) => join(ownSeat(data.qunId, me).talk, relativesIn(data.userId, me)))
route('GET qinyouqun/deleteByUser', ({ me, data }) => {
  const { id, talk } = ownSeat(data.qunId, me)
  const isOwner = groups.get(talk)!.ownerId === me.id
  const target = someone(data.userId)
  if (target.id !== me.id) {
    if (!isOwner) throw new Refusal('只有群主可以移除成员')
    seats.remove({ talk, personId: target.id })
  } else if (isOwner) endGroup(talk)
  else seats.remove({ id })
})
route('GET qinyouqun/updateQunName', ({ me, data }) => {
  const { talk } = ownSeat(data.qunId, me)
  if (!groups.change(talk, { name: validText(data.qunName, 6) }, { ownerId: me.id }))
    throw new Refusal('只有群主可以修改群聊名称')
})
route('GET qinyouqun/updateByIdXiaoXi', ({ me, data }) => {
  seats.change(requireOwn(seats, data.id, me).id, { nickname: validText(data.qunName, 4) })
})
