/*
 * Simulates WeChat with sheets inside the app and turns the chosen button into a result.
 * Authorising then requests a code from the backend, while sharing just reports whether the user
 * agreed.
 */
import { request } from './network'
import { openServiceSheet } from './service-sheet'

export interface ShareCard {
  title: string
  summary: string
  picture: string
  link: string
}
const style = { icon: 'wechat', colour: '#07c160' }

/** Returns a code by which a backend can identify the user at WeChat, or `undefined` if there is none. */
export async function wechatAuthorize(): Promise<string | undefined> {
  const choice = await openServiceSheet({
    ...style,
    title: '微信授权',
    text: '应用申请获取您的微信昵称和头像',
    choices: ['允许', '拒绝'],
    note: '模拟微信授权，不会打开微信',
  })
  // `choice` is an index into `choices`, so anything but 0 (允许) ends here, before a code is
  // requested.
  if (choice !== 0) return undefined
  const response = await request<{ code: string }>({ url: '/phone/wechat', method: 'POST' })
  return response.statusCode === 200 ? response.data.code : undefined
}

export async function shareToWechat(card: ShareCard, place: 'chat' | 'timeline'): Promise<boolean> {
  const choice = await openServiceSheet({
    ...style,
    title: place === 'chat' ? '发送给朋友' : '分享到朋友圈',
    card,
    choices: [place === 'chat' ? '发送' : '发表'],
    note: '模拟微信分享，不会真的发出',
  })
  return choice === 0
}
