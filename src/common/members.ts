import type { Account, RequestData } from 'contract'
import type { App, ComponentPublicInstance } from 'vue'
import { toast } from '@/platform/dialogs'
import { navigateTo, pageStack, redirectTo } from '@/platform/navigation'
import { useUserStore } from '@/store/user'
import { requset, requsetFrs, requsetKvr, requsetVj } from '@/utils/requset'
import { Version } from './app-update'
import { emojiList } from './emoji'
import { dateymd } from './formats'
import { textSize } from './text-size'
import { i18n, translateText, startTranslator, t } from './translator'
import { mUtils } from './utils'

/** Members of `this` in all pages and components. */
const members = () => ({
  $requset: requset,
  $requsetFrs: requsetFrs,
  $requsetKvr: requsetKvr,
  $requsetVj: requsetVj,
  /** The user's text size, in px. */
  $fontSize: textSize,
  /** Converts a length for styles. The app is always 750 units wide. */
  $rpx: (length: number) => `${length / 100}rem`,
  $dateymd: dateymd,
  $t: t,
  $translate: translateText,
  $mUtils: mUtils,
  ...legacyMembers(),
})

/** Members under the names that older pages use. New pages import the functions instead. */
const legacyMembers = () => ({
  Version,
  /** The user's data in the dating mini-app. For the account, use `readAccount`. */
  $state: { user: useUserStore() },
  $ff: {
    navTo: (url: string) => navigateTo(url),
    reTo: (url: string) => redirectTo(url),
    showToast: (text: string) => toast(text),
  },
  $emojiList: emojiList,
  /** Makes the backend send an updated list of conversations to the user with this phone number. */
  $refreshChatList: (data: RequestData<Account['GET api/chat/refreshChatList']>) =>
    requsetVj({ url: 'api/chat/refreshChatList', method: 'GET', data }),
  $mPage: {
    prePage: (): ComponentPublicInstance | undefined => pageStack().at(-2)?.instance,
  },
  _i18n: i18n,
})

export function installMembers(app: App) {
  startTranslator()
  Object.assign(app.config.globalProperties, members())
}

type Members = ReturnType<typeof members>

/** Attributes that can be set on any component. */
type RootAttributes = { id?: string; inert?: boolean } & Partial<
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  Record<'onClick' | 'onTouchstart' | 'onTouchmove' | 'onFocusin', (...given: any[]) => unknown>
>
declare module 'vue' {
  /* eslint-disable @typescript-eslint/no-empty-object-type -- adds the members to the types of all components */
  interface ComponentCustomProperties extends Members {}
  interface ComponentCustomProps extends RootAttributes {}
}
