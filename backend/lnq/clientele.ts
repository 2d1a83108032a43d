import { roles } from '../shared/person/roles'
import { Refusal } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { table, type Row } from '../shared/store'

interface Client extends Row {
  /** Id of the matchmaker. */
  personId: string
  clientId: string
  profileId: string
  way: 'published' | 'bought'
  /** Contact data of clients whom the matchmaker has added. They have no account. */
  phone?: string
  wechatId?: string
}
export const clients = table<Client>('dating_clients', 'personId', 'clientId')

const isMatchmaker = (personId: string) => roles.has(personId, 'matchmaker')
export function requireMatchmaker({ id }: Person) {
  if (!isMatchmaker(id)) throw new Refusal('您还不是月老，请先申请入驻')
}
export const clientOf = (matchmakerId: string, clientId: string) =>
  isMatchmaker(matchmakerId) ? clients.first({ personId: matchmakerId, clientId }) : undefined
