/*
 * Decides for each role whether the user gets its workspace or the page for applying, and opens
 * that page. An entry's `workspace()` asks a backend and yields a page target or `undefined`, and
 * on `undefined` `openWorkspace` turns to `applicationPage()`. A rejection counts as neither
 * answer and ends in a toast, so a failed request doesn't lead to an application form. The two
 * business roles share one current identity on the backend, so a check puts the former identity
 * back, and `enterAs` sets the new one again just before the page opens.
 */
import { toast } from '@/platform/dialogs'
import type { Query } from '@/platform/page-urls'
import { currentPage, navigateTo } from '@/platform/navigation'
import { getUserInfo, getUserRole } from '@/utils/api-lnq'
import { pmzApi } from '@/utils/api-pmz'
import { request as requestPmz } from '@/utils/request-pmz'
import { requset, requsetFrs } from '@/utils/requset'
import { dataIfFound, isNotFound } from './responses'

type PageTarget = [url: string, query?: Query]
interface RoleEntry {
  title: string
  note: string
  icon: string
  /** The field for the role's red dot in the response of the services backend. */
  dot?: string
  /**
   * Returns the page for users with this role, or `undefined` if the user doesn't have it. Rejects if the backend
   * doesn't respond, as the user may have the role.
   */
  workspace(): Promise<PageTarget | undefined>
  /**
   * If this yields `undefined` too, `openWorkspace` opens nothing, as for `pmzAdvertiser` when its
   * switch isn't 'true'.
   */
  applicationPage(): Promise<PageTarget | undefined> | PageTarget
}

const icon = (name: string) => `/static/roles/${name}.png`

/** The pages of a company in the services mini-app. `businessType`: 1 housekeeping, 2 repairs. */
function company(root: 'house' | 'maintain', businessType: 1 | 2): Pick<RoleEntry, 'workspace' | 'applicationPage'> {
  return {
    async workspace() {
      const form = await dataIfFound(requset({ url: `${root}/isBanding` }))
      // Without a form, `Number(undefined)` is NaN, which isn't 2, so a missing record and any
      // other status both mean that there is no workspace yet.
      return Number(form?.verifyStatus) === 2 ? ['/pages-vq/management/index', { businessType, form }] : undefined
    },
    async applicationPage() {
      // `dataIfFound` gives `null` for a success without data, which still counts as having
      // applied. A truthiness test would send such users to the form again.
      const hasApplied = (await dataIfFound(requset({ url: `${root}/myInfo` }))) !== undefined
      if (hasApplied) return ['/pages-vq/management/settled', { businessType }]
      // The form's `type` is one higher than `businessType`: 2 for housekeeping and 3 for repairs.
      // Type 1 on the same page belongs to `shifu`.
      return ['/pages-vq/article/ruzhu', { type: businessType + 1, businessType }]
    },
  }
}

/** A role in the business mini-app: 1 entrepreneur, 2 boss. */
type Level = 1 | 2
const NO_ROLE = 0
/** Checks and switches of roles run one after another, as the backend can only check a role by switching to it. */
let lastIdentityTask: Promise<unknown> = Promise.resolve()
const switchIdentity = (level: Level) =>
  requsetFrs({ url: 'api/user/context/identity/level', method: 'PUT', data: { identityLevel: `${level}` } })

/**
 * Starts `work` once all earlier tasks have settled. The caller gets the task's own result or
 * rejection, while the queue keeps a version that can't reject, so one failure doesn't block later
 * tasks. `work` must not await another `runInTurn`, as that task would wait for `work` itself to
 * finish.
 */
function runInTurn<T>(work: () => Promise<T>): Promise<T> {
  const turn = lastIdentityTask.then(work)
  lastIdentityTask = turn.catch(() => undefined)
  return turn
}

const currentIdentity = async () =>
  Number((await requsetFrs({ url: 'api/vaxi/user/getInfo' })).data?.identityLevel ?? NO_ROLE) as Level | typeof NO_ROLE

/**
 * Switches to a role and opens its page. If the page doesn't open, switches back to the previous role, if there was
 * one.
 */
const enterAs = (level: Level, open: () => Promise<boolean>) =>
  runInTurn(async () => {
    const before = await currentIdentity()
    await switchIdentity(level)
    const opened = await open()
    if (!opened && before !== NO_ROLE) await switchIdentity(before)
  })

/**
 * Finds out by trying the switch. With identity 1 and `level` 2, it switches to 2, then back to 1,
 * and returns true. If there was no role before, there is nothing to go back to, and the user
 * stays at `level`.
 */
const hasBusinessRole = (level: Level) =>
  runInTurn(async () => {
    const before = await currentIdentity()
    if (before === level) return true
    try {
      await switchIdentity(level)
    } catch (answer) {
      // A refused switch means that the user lacks the role. Outages and requests to try again are
      // rethrown, as they say nothing about the role.
      if (isNotFound(answer)) return false
      throw answer
    }
    if (before !== NO_ROLE) await switchIdentity(before)
    return true
  })

const loadMedicalUser = async () => (await requsetFrs({ url: 'zvra/user/getInfo' })).data

export const roles = {
  jiazheng: {
    title: '家政公司',
    note: '精准订单 高效匹配',
    icon: icon('jiazheng'),
    dot: 'houseServiceChat',
    ...company('house', 1),
  },
  weixiu: {
    title: '维修安装公司',
    note: '精准订单 高效匹配',
    icon: icon('weixiu'),
    dot: 'maintainServiceChat',
    ...company('maintain', 2),
  },
  shifu: {
    title: '上门师傅',
    note: '海量订单 精准匹配',
    icon: icon('shifu'),
    dot: 'waiterChat',
    async workspace() {
      const roles = await dataIfFound(requset({ url: 'store/selectByMid', method: 'GET' }))
      return Number(roles?.shifushenfen) ? ['/pages-vq/master/index', { isSpecial: 0 }] : undefined
    },
    applicationPage: () => ['/pages-vq/article/ruzhu', { type: 1, isSpecial: 0 }],
  },
  zhiwei: {
    title: '企业',
    note: '优质人才 高效直招',
    icon: icon('zhiwei'),
    dot: 'companyChat',
    async workspace() {
      // A success without data is `null` and counts as admitted; `undefined` alone means that
      // there is no such company.
      const isAdmitted = (await dataIfFound(requset({ url: 'Company/panduangongsi' }))) !== undefined
      return isAdmitted ? ['/pages-vq/enterprise/administration'] : undefined
    },
    applicationPage: () => ['/pages-vq/enterprise/enter'],
  },
  boss: {
    title: '老板',
    note: '高效运营 倍增盈利',
    icon: icon('boss'),
    // The check leaves the former role in place, so this page target alone isn't enough to enter:
    // `openWorkspace` has to go through `enterAs`.
    workspace: async () => ((await hasBusinessRole(2)) ? ['/pages-frs/boss/index'] : undefined),
    applicationPage: () => ['/pages-frs/user/ruzhu', { type: 2 }],
  },
  entrepreneur: {
    title: '创业者',
    note: '创业风口 全程护航',
    icon: icon('entrepreneur'),
    workspace: async () => ((await hasBusinessRole(1)) ? ['/pages-frs/entrepreneur/index'] : undefined),
    applicationPage: () => ['/pages-frs/user/ruzhu', { type: 1 }],
  },
  doctor: {
    title: '医生',
    note: '仁术广施 医路通达',
    icon: icon('doctor'),
    workspace: async () =>
      Number((await loadMedicalUser())?.isDoctor) === 1 ? ['/pages-qf/doctor/yisheng'] : undefined,
    applicationPage: () => ['/pages-qf/doctor/ruzhu', { type: 8 }],
  },
  nurse: {
    title: '护士',
    note: '匠心护佑 职途宽广',
    icon: icon('nurse'),
    workspace: async () => (Number((await loadMedicalUser())?.isNurse) === 1 ? ['/pages-qf/doctor/hushi'] : undefined),
    applicationPage: () => ['/pages-qf/doctor/ruzhu', { type: 9 }],
  },
  pmzAdvertiser: {
    title: 'Pimzel广告商',
    note: '精准触达 高效变现',
    icon: icon('pmzAdvertiser'),
    async workspace() {
      const { data } = await requestPmz(pmzApi.pmzUserOrderinfo, {}, 'POST')
      return data?.pmzAdvertiserEnter?.length ? ['/pages-pmz/user/adverPlacement'] : undefined
    },
    async applicationPage() {
      const { data } = await requestPmz(pmzApi.interesthopy, { dictName: 'switch' })
      // The switch is read from the second element of the list. If it is missing, applying stays
      // possible.
      return (data?.[1]?.dictDescribe ?? 'true') === 'true' ? ['/pages-pmz/user/attractInvestment'] : undefined
    },
  },
  frsAdvertiser: {
    title: 'Faroshi广告商',
    note: '精准触达 高效变现',
    icon: icon('frsAdvertiser'),
    async workspace() {
      const { data } = await requsetFrs({ url: 'vaxiads/getInfo', method: 'GET' })
      return data ? ['/pages-frs/home/toufang'] : undefined
    },
    applicationPage: () => ['/pages-frs/user/ruzhu', { type: 3 }],
  },
  yuelao: {
    title: '月老',
    note: '执红线牵尽世间良缘',
    icon: icon('yuelao'),
    async workspace() {
      const roles = await dataIfFound(getUserRole())
      return roles?.some(({ userType }) => String(userType) === '3') ? ['/pages-lnq/yuelao/yuelao'] : undefined
    },
    applicationPage: () => ['/pages-lnq/mine/yuelaoApply/index'],
  },
  teacher: {
    title: '老师',
    note: '传道授业 知识变现',
    icon: icon('teacher'),
    async workspace() {
      const { data } = await requsetFrs({ url: 'dvq/user/getInfo' })
      return Number(data?.isTeacher) === 1 ? ['/pages-dvq/tabbar/index'] : undefined
    },
    applicationPage: () => ['/pages-dvq/teachers/ruzhu'],
  },
} satisfies Record<string, RoleEntry>
export type Role = keyof typeof roles

/**
 * Rejects if the check fails, so callers have to handle that apart from `false`. For `boss` and
 * `entrepreneur`, the check may briefly switch the user's role on the backend.
 */
export const hasRole = async (role: Role): Promise<boolean> => Boolean(await roles[role].workspace())

/** Opens the role's workspace, or the application page if the user doesn't have the role. */
export async function openWorkspace(role: Role) {
  const entry: RoleEntry = roles[role]
  // Has to be read before the first `await`, or a page opened during the requests would pass for
  // the starting page.
  const page = currentPage()
  // On a slow connection, the user may have opened another page in the meantime.
  const open = async (target: PageTarget) => currentPage() === page && navigateTo(...target)
  try {
    if (role === 'yuelao') {
      // Matchmakers need an account in the dating mini-app.
      const { data } = await getUserInfo()
      if (!data) return
      // A missing `infoInit` counts as 1, a finished profile. With 0, the user has to fill in the
      // profile first, and the role isn't checked at all.
      if (Number(data.infoInit ?? 1) === 0) return await open(['/pages-lnq/mine/editPersonalProfile/basicInfoSetup'])
    }
    const workspace = await entry.workspace()
    // The switch and the opening are one turn in the queue, so no other role check can change the
    // identity between them. `return await` keeps a rejection inside this `try`; a plain `return`
    // would pass it to the caller without a toast.
    if (workspace && role === 'boss') return await enterAs(2, () => open(workspace))
    if (workspace && role === 'entrepreneur') return await enterAs(1, () => open(workspace))
    const place = workspace ?? (await entry.applicationPage())
    if (place) await open(place)
  } catch {
    toast('请求失败')
  }
}
