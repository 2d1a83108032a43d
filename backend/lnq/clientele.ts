import { roles } from '../shared/person/roles'
import { Refusal } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { table, type Row } from '../shared/store'

interface Client extends Row {
  /** The matchmaker's. */
  personId: string
  clientId: string
  /** The record that tells of them. */
  profileId: string
  way: 'published' | 'bought'
  /** How to reach whom the matchmaker has written down: they have no account that could tell it. */
  phone?: string
  wechatId?: string
}
/** Whom matchmakers look after. Each sees the own ones only. */
export const clients = table<Client>('dating_clients', 'personId', 'clientId')

const isMatchmaker = (personId: string) => roles.has(personId, 'matchmaker')
export function demandMatchmaker({ id }: Person) {
  if (!isMatchmaker(id)) throw new Refusal('您还不是月老，请先申请入驻')
}
/** Who of a matchmaker's clients somebody is. */
export const clientOf = (matchmakerId: string, clientId: string) =>
  isMatchmaker(matchmakerId) ? clients.first({ personId: matchmakerId, clientId }) : undefined
