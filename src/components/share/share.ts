/*
 * Lets the user choose a channel for a card, sends it there and reports how that ended. `share`
 * offers the labels in the order of `choices`, so the chosen index leads back to the entry in
 * `channels`.
 */
import type { LaunchArguments } from 'contract/vj/push'
import { actionSheet } from '@/platform/dialogs'
import { encodeQuery } from '@/platform/network'
import { composeSms } from '@/platform/system'
import { shareToWechat, type ShareCard } from '@/platform/wechat'
import { BASE_URL } from '@/utils/base-url'

const channels = {
  wechat: { text: '微信好友', send: (card: ShareCard) => shareToWechat(card, 'chat') },
  timeline: { text: '朋友圈', send: (card: ShareCard) => shareToWechat(card, 'timeline') },
  // The app doesn't learn whether an SMS was sent.
  sms: { text: '短信', send: ({ summary, link }: ShareCard) => (composeSms(summary + link), 'unknown' as const) },
}
type Channel = keyof typeof channels

/** Returns a link to share. `takeSharedLink` handles it. */
export const shareLink = (query: LaunchArguments) => `${BASE_URL.share}pages/loginFenxiang?${encodeQuery(query)}`

export async function share(card: ShareCard, choices: Channel[]): Promise<'sent' | 'cancelled' | 'unknown'> {
  // A single channel needs no question, so it is used at once.
  const choice =
    choices.length === 1
      ? 0
      : await actionSheet(
          choices.map((channel) => channels[channel].text),
          { title: '分享到' },
        )
  if (choice === -1) return 'cancelled'
  const outcome = await channels[choices[choice]].send(card)
  // Has to come before the next line, where the non-empty string 'unknown' would count as sent.
  if (outcome === 'unknown') return outcome
  return outcome ? 'sent' : 'cancelled'
}
