import type { Invitation } from 'contract/kvr/notices'
import { area, mine, Refusal, Reply } from '../shared/request/area'
import { idOn, people } from '../shared/request/people'
import { listIn } from '../shared/request/typed'
import { table, type Row } from '../shared/store'
import { timeText } from '../shared/time/times'
import { areRelatives, hasFound, makeRelatives, openness, someone } from './relatives'

const { on } = area('kvr')

interface Asked extends Row {
  /** Who is invited. */
  personId: string
  fromId: string
  type: Invitation['type']
  state: Invitation['state']
  seen: boolean
}
const invitations = table<Asked>('kin_invitations', 'personId', 'fromId')
const RELATIVE = 11

export const askToBeRelatives = (fromId: string, personId: string, createdAt?: number) =>
  invitations.add({ personId, fromId, type: RELATIVE, state: 0, seen: false, createdAt })

on('POST invite/searchList', ({ me }) =>
  invitations.find({ personId: me.id }, { newest: true }).flatMap(({ id, fromId, type, state, seen, createdAt }) => {
    const from = people.get(fromId)
    if (!from) return []
    return {
      id,
      type,
      state,
      userId: idOn('kvr', fromId),
      name: from.nickname,
      // A stranger's number is theirs; the name stands for them.
      account: areRelatives(me.id, fromId) ? from.phone : '',
      icon: from.header,
      createTime: timeText(createdAt),
      tixing: seen ? '1' : '0',
    }
  }),
)
on('GET invite/updateList', ({ me, data }) => {
  for (const id of listIn(data.id)) invitations.change(id, { seen: true }, { personId: me.id })
})

on('GET invite/addInvite', ({ me, data }) => {
  const { id } = someone(data.beInviteUser)
  if (id === me.id) throw new Refusal('不能添加自己')
  if (areRelatives(me.id, id)) throw new Refusal('对方已是您的亲友')
  // Both have asked at once, or one after the other: then both have said yes.
  const theirs = invitations.first({ personId: me.id, fromId: id, type: RELATIVE, state: 0 })
  if (theirs) {
    invitations.change(theirs.id, { state: 1, seen: true })
    makeRelatives(me.id, id)
    return new Reply('对方也邀请了您，你们已成为亲友')
  }
  if (openness.of(id).sousuo || !hasFound(me, id)) throw new Refusal('对方不可添加')
  if (!invitations.first({ personId: id, fromId: me.id, type: RELATIVE, state: 0 })) askToBeRelatives(me.id, id)
  return new Reply('邀请已发送，请等待对方同意')
})
on('GET invite/updateInvite', ({ me, data }) => {
  const { id, fromId, type, state } = mine(invitations, data.id, me)
  const answer = Number(data.state)
  if (type !== RELATIVE || (answer !== 1 && answer !== 2)) throw new Refusal('请求有误，请重试')
  if (state === answer) return
  if (state) throw new Refusal('该邀请已处理')
  invitations.change(id, { state: answer, seen: true })
  if (answer === 1) makeRelatives(someone(fromId).id, me.id)
})
