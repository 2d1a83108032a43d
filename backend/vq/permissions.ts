import { profiles } from '../shared/store/profiles'

export type Switch = 0 | 1

/**
 * `message2`: WeChat, `message4`: phone contacts, `message6`: personalised positions, `message7`: personalised content,
 * `message14`: reading new orders aloud.
 */
export const permissions = profiles<Record<'message2' | 'message4' | 'message6' | 'message7' | 'message14', Switch>>(
  'member_permissions',
  { message2: 1, message4: 1, message6: 1, message7: 1, message14: 0 },
)
