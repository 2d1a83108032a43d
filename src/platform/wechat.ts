import { actionSheet } from './dialogs'
import { request } from './network'

export interface ShareCard {
  title: string
  summary: string
  picture: string
  link: string
}

/** A code with which a backend learns who the user is at WeChat; nothing when the user refused. */
export async function wechatAuthorize(): Promise<string | undefined> {
  const note = '应用申请获取你的昵称和头像\n模拟微信授权'
  if ((await actionSheet(['允许'], { title: '微信授权', note })) !== 0) return undefined
  const answer = await request<{ code: string }>({ url: '/phone/wechat', method: 'POST' })
  return answer.statusCode === 200 ? answer.data.code : undefined
}

/** True when the card was sent. */
export async function shareToWechat({ title, summary }: ShareCard, place: 'chat' | 'timeline'): Promise<boolean> {
  const target = place === 'chat' ? '发送给朋友' : '分享到朋友圈'
  return (await actionSheet([target], { title: '微信', note: `${title}\n${summary}\n模拟微信分享` })) === 0
}
