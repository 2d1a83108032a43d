/*
 * Manages group chats of relatives, from creation and invitations to names and leaving. A group is
 * a row in `groups` plus one participant row per member, and the group's id is also the id of its
 * conversation. Access depends on the participant row, the owner's rights on `ownerId`. If the
 * owner leaves, the group ends for everyone, but if the owner's account is deleted, the group
 * passes to another member.
 */
import type { RelativesGroup } from 'contract/kvr/groups'
import { beforeAccountDeletion } from '../shared/person/account-deletion'
import { area, Refusal, requireOwn } from '../shared/request/area'
import { people, userIdIn, type Person } from '../shared/request/people'
import { idsFromJson, validText } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
import { relativesOf, requireUser } from './relatives'
import { deleteConversation, participants, removeParticipants, type Participant } from './conversations'

const { route } = area('kvr')

interface Group extends Row {
  /** Id of the only user who can rename the group and remove others. */
  ownerId: string
  name: string
}
const groups = table<Group>('kin_groups', 'ownerId')
const ICON = '/pages-kvr/static/qin/group.png'
const MAX_MEMBERS = 200

/**
 * Both fields must match. Private conversations are in the same table with an empty `groupId`, so
 * their ids are not accepted as groups.
 */
export const participantIn = (groupId: unknown, { id: personId }: Pick<Person, 'id'>) =>
  participants.first({ talk: String(groupId), groupId: String(groupId), personId })
function requireParticipant(groupId: unknown, me: Person): Participant {
  const participant = participantIn(groupId, me)
  if (!participant) throw new Refusal('您不在该群聊中')
  return participant
}
/**
 * Participants whose user no longer exists are left out.
 */
const membersOf = (talk: string) =>
  participants.find({ talk }).flatMap((participant) => {
    const person = people.get(participant.personId)
    return person ? { participant, person } : []
  })
/**
 * A member's name in the group takes precedence over their general nickname.
 */
export function groupRow(id: string): RelativesGroup {
  const names = membersOf(id).map(({ participant, person }) => participant.nickname || person.nickname)
  return { id, icon: ICON, qunName: groups.get(id)?.name, qunChengYuanName: names.join('、') }
}

/**
 * Skips duplicates and users who are already members. The limit is checked before the first row is
 * added, so a refusal adds nobody. With 198 members and three chosen users, one of them already a
 * member, 198 + 2 = 200 still passes.
 */
function addMembers(groupId: string, userIds: string[], createdAt?: number) {
  const members = new Set(participants.find({ talk: groupId }).map(({ personId }) => personId))
  const newUserIds = [...new Set(userIds)].filter((personId) => !members.has(personId))
  if (members.size + newUserIds.length > MAX_MEMBERS) throw new Refusal(`群聊最多${MAX_MEMBERS}人`)
  for (const personId of newUserIds)
    participants.add({
      personId,
      talk: groupId,
      groupId,
      peerId: '',
      nickname: '',
      unread: 0,
      lastAt: 0,
      createdAt,
    })
}
/**
 * Doesn't check whether the ids belong to relatives, so callers must do that first. The owner
 * needs a participant row too, as access depends on it.
 */
export function createGroup(owner: Person, relativeIds: string[], name = '', createdAt?: number): string {
  const { id } = groups.add({ ownerId: owner.id, name, createdAt })
  addMembers(id, [owner.id, ...relativeIds], createdAt)
  return id
}
function endGroup(id: string) {
  deleteConversation(id)
  groups.remove({ id })
}
// If the owner's account is deleted, another member becomes the owner. A group without other members is deleted.
beforeAccountDeletion(({ id: ownerId }) => {
  for (const { id: talk } of groups.find({ ownerId })) {
    // The owner's own participant row may still exist at this point, so it has to be excluded.
    const nextOwner = participants.find({ talk }).find(({ personId }) => personId !== ownerId)
    if (nextOwner) groups.change(talk, { ownerId: nextOwner.personId })
    else endGroup(talk)
  }
})

/** Returns the ids of the chosen relatives. Throws a refusal if one of them isn't a relative of the caller. */
function validRelativeIds(value: unknown, me: Person): string[] {
  // One id that isn't a relative's refuses the whole selection, so nobody is added in part. The
  // ids are converted first, because this set holds the ids from `relativesOf`.
  const relativeIds = new Set(relativesOf(me).map(({ id }) => id))
  const ids = idsFromJson(value).map((id) => userIdIn('vj', id))
  if (!ids.length) throw new Refusal('请选择亲友')
  if (ids.some((id) => !relativeIds.has(id))) throw new Refusal('只能邀请自己的亲友')
  return ids
}

// Rows with an empty `groupId` are private conversations and are dropped.
route('POST qinyouqun/searchByUserId', ({ me }) =>
  participants.find({ personId: me.id }, { newest: true }).flatMap(({ groupId }) => (groupId ? groupRow(groupId) : [])),
)
// Users outside the group get an empty list here, not a refusal as in the next route.
route('GET qinyouqun/searchByQunId', ({ me, data }) => (participantIn(data.id, me) ? [groupRow(String(data.id))] : []))
route('GET qinyouqun/searchByQunXiangQing', ({ me, data }) => {
  // `id` is the caller's participant row, not the group. `updateByIdXiaoXi` expects this id when
  // the caller changes their name in the group.
  const { id, talk, nickname } = requireParticipant(data.qunId, me)
  const { ownerId, name } = groups.get(talk)!
  return {
    qinyouqu: { id, author: userIdIn('kvr', ownerId), qunName: name, beizhu: nickname },
    qinyouquList: membersOf(talk).map(({ participant, person }) => ({
      id: participant.id,
      userId: userIdIn('kvr', person.id),
      icon: person.header,
      name: person.nickname,
      beizhu: participant.nickname,
    })),
  }
})

route('GET qinyouqun/createQun', ({ me, data }) => void createGroup(me, validRelativeIds(data.list, me)))
route('GET qinyouqun/addQunUser', ({ me, data }) =>
  addMembers(requireParticipant(data.qunId, me).talk, validRelativeIds(data.userId, me)),
)
// Covers three cases: the owner removes somebody else, the owner leaves and thereby ends the
// group, or another member leaves alone.
route('GET qinyouqun/deleteByUser', ({ me, data }) => {
  const { talk } = requireParticipant(data.qunId, me)
  const isOwner = groups.get(talk)!.ownerId === me.id
  const target = requireUser(data.userId)
  if (target.id !== me.id) {
    if (!isOwner) throw new Refusal('只有群主可以移除成员')
    removeParticipants({ talk, personId: target.id })
  } else if (isOwner) endGroup(talk)
  else removeParticipants({ talk, personId: me.id })
})
route('GET qinyouqun/updateQunName', ({ me, data }) => {
  const { talk } = requireParticipant(data.qunId, me)
  // The last argument is a condition, so the name only changes if the caller is the owner. A falsy
  // result means that nothing was changed.
  if (!groups.change(talk, { name: validText(data.qunName, 6) }, { ownerId: me.id }))
    throw new Refusal('只有群主可以修改群聊名称')
})
// `requireOwn` limits this to the caller's own name in a group.
route('GET qinyouqun/updateByIdXiaoXi', ({ me, data }) => {
  participants.change(requireOwn(participants, data.id, me).id, { nickname: validText(data.qunName, 4) })
})
