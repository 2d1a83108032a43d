/*
 * Runs the HTTP clients against a fake `fetch` and checks what they send, how they settle, and
 * what becomes of the session, the stored values and the dialogs. A request ends in the stub that
 * `beforeEach` installs, which records it in `seen` and lets the current `backend` function answer
 * it. Tests therefore assign `backend` before they send anything and may replace it between calls;
 * `beforeEach` empties `seen` but leaves `backend` as it was. Sessions come from `logIn` or, with
 * a refresh token, from `renewable`. Uploads don't use `fetch`, so their test stubs
 * `XMLHttpRequest` instead.
 */
import type { OwnProfile } from 'contract/lnq/profiles'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { dataIfFound, errorMessage, isRefusal, succeeded, toastError } from '@/common/responses'
import { userStorage } from '@/common/user-storage'
import { isGuest, startSession } from '@/common/session'
import { confirm, toast } from '@/platform/dialogs'
import { navigateTo, reLaunch } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { closeRequest, type Body } from './client'
import { initTokenRefreshTimer, lnqRequest, upload } from './http-lnq'
import { request as requestPmz } from './request-pmz'
import { pmzApi } from './api-pmz'
import { requset, requsetFrs, requsetVj } from './requset'

// `confirm` resolves to true, as if the user had agreed, so code that waits for the dialog goes
// on, for example to the login page.
vi.mock('@/platform/dialogs', () => ({ toast: vi.fn(), confirm: vi.fn(async () => true), hideLoading: vi.fn() }))
vi.mock('@/platform/navigation', () => ({
  currentPage: () => ({ route: '/pages/tabbar/home' }),
  navigateTo: vi.fn(async () => true),
  reLaunch: vi.fn(async () => true),
}))

/**
 * What reached `fetch`. A header that wasn't sent is null, whereas the token of a guest is an
 * empty string.
 */
interface Seen {
  path: string
  token: string | null
  type: string | null
  number: string | null
  body: unknown
}
/**
 * A string is sent as it is, which allows HTML pages and hand-written JSON. Other bodies are
 * encoded as JSON.
 */
type Reply = [status: number, body: unknown]
/**
 * The cast lets tests use short invented paths such as "a", which the clients' types don't know.
 */
const [ask, askFrs, askVj] = [requset, requsetFrs, requsetVj] as unknown as ((call: object) => Promise<unknown>)[]
const get = (url: string) => lnqRequest({ url })
let seen: Seen[]
/**
 * May return a promise, so that a test decides when, and in which order, the responses arrive.
 */
let backend: (call: Seen) => Reply | Promise<Reply>

beforeEach(() => {
  // Forgets the recorded calls but keeps the implementations, so `confirm` still resolves to true.
  vi.clearAllMocks()
  // Only timeouts are faked. `Date.now()` keeps following the real clock and doesn't move when a
  // test advances the timers.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  localStorage.clear()
  // The login state in the store would otherwise outlive the cleared `localStorage`.
  setActivePinia(createPinia())
  seen = []
  vi.stubGlobal('fetch', async (url: string, { headers, body }: { headers: Headers; body: unknown }) => {
    // The path is what follows "vaxi-api/", so expectations don't depend on the host:
    // "…/vaxi-api/lnqapi/a" becomes "lnqapi/a".
    const call = {
      path: url.replace(/^.*vaxi-api\//, ''),
      token: headers.get('token'),
      type: headers.get('content-type'),
      number: headers.get('Idempotency-Key'),
      body,
    }
    // Recorded before the answer is awaited, so a test can see requests that are still pending.
    seen.push(call)
    const [status, answer] = await backend(call)
    return new Response(typeof answer === 'string' ? answer : JSON.stringify(answer), { status })
  })
})

/**
 * The user ids are the same for each login. Tests tell sessions apart by their token.
 */
const logIn = (token: string) => {
  const map = { frsUserId: '1', lnqUserId: '2', pmzUserId: '3', xwUserId: '4', vqappUserId: '5' }
  startSession({ data: token, map } as unknown as Parameters<typeof startSession>[0])
}
const renewable = () => {
  logIn('old')
  userStorage.set('refreshToken', 'again')
}

test("clients send requests in each backend's format, and always settle", async () => {
  // The same refusal resolves in one client, whose callers check the code, and rejects in the
  // other.
  backend = () => [500, { code: 500, msg: '余额不足' }]
  expect(await ask({ url: 'a' })).toMatchObject({ code: 500 })
  await expect(askFrs({ url: 'a' })).rejects.toMatchObject({ msg: '余额不足' })
  // A code of the wrong type isn't a success here: this client rejects the string "0".
  backend = () => [200, { code: '0' }]
  await expect(askFrs({ url: 'a' })).rejects.toMatchObject({ code: '0' })

  await ask({ url: 'form', data: { name: 'a&b' }, form: true })
  await askVj({ url: 'json', query: { id: 1 }, data: [2] })
  // A GET request has no body, so its data moves to the query. The leading slash is dropped, or
  // the path would have two.
  await ask({ url: '/list', method: 'get', data: { name: 'a&b' } })
  expect(seen.slice(-3)).toMatchObject([
    { path: 'vqapp/form', token: '', type: 'application/x-www-form-urlencoded', body: 'name=a%26b' },
    { path: 'vj/json?id=1', token: '', type: 'application/json', body: '[2]' },
    { path: 'vqapp/list?name=a%26b', token: '', type: 'application/json', body: undefined },
  ])
})

test('ids and region codes become strings in any format, and other numbers stay numbers', async () => {
  const data = {
    id: 17,
    frsUserId: '17',
    cityid: 320500,
    areaCode: 320506,
    parentId: 0,
    keshiIds: [3, 4],
    total: 12,
    money: 9.5,
    isPaid: 1,
    time: 1766455200000,
    card: '{"id":17}',
  }
  // 2051932054744068097 is above 2^53, so a number literal would be rounded before it was sent. It
  // is put into the JSON text instead, which the stub passes on unchanged.
  const long = JSON.stringify({ code: 0, data }).replace('"total"', '"mid": 2051932054744068097, "total"')
  backend = () => [200, long]
  // `parentId` stays the number 0 although its name ends in "Id", and the JSON inside the string
  // `card` is left alone.
  expect(await ask({ url: 'a' })).toEqual({
    code: 0,
    data: { ...data, id: '17', cityid: '320500', areaCode: '320506', keshiIds: ['3', '4'], mid: '2051932054744068097' },
  })
})

test('counts become numbers, and "null" becomes null', async () => {
  const texts = { likeCount: '0', commentNum: '12', frsIdentityLevel: '2', cityName: 'null', nickname: 'null' }
  // These must stay text. A user can write "null" or "0", and `cardNum` and `payAccount` only end
  // like the names of counts. As a number, 320599198804120017 would lose its last digits.
  const typed = { content: 'null', title: '0', cardNum: '320599198804120017', payAccount: '0' }
  backend = () => [200, { code: 0, data: [{ ...texts, ...typed }] }]
  const missing = { cityName: null, nickname: null }
  expect(await ask({ url: 'a' })).toEqual({
    code: 0,
    data: [{ likeCount: 0, commentNum: 12, frsIdentityLevel: 2, ...missing, ...typed }],
  })
})

test("a session that the backend doesn't know has ended, but not a newer one", async () => {
  logIn('old')
  backend = () => [200, { code: '401', msg: '请先登录' }]
  // Sent with the token "old", but answered after the login below, so its 401 concerns a session
  // that is no longer current.
  const late = ask({ url: 'a' })
  logIn('new')
  await late
  expect(isGuest()).toBe(false)
  // The same answer now concerns the current session and ends it. The single dialog counted below
  // belongs to this call.
  await ask({ url: 'a' })
  expect([isGuest(), useUserStore().isLogin]).toEqual([true, false])
  expect(confirm).toHaveBeenCalledOnce()

  logIn('told by the status alone')
  backend = () => [401, '<!DOCTYPE html><title>Unauthorized</title>']
  await expect(get('/a')).rejects.toMatchObject({ code: 401, message: '登录状态失效' })
  expect(isGuest()).toBe(true)
})

test('one refresh serves all requests with an expired session, for all backends', async () => {
  renewable()
  // Accepts only the renewed token and answers with the path, which shows that each caller gets
  // the response to its own request.
  backend = ({ path, token }) => {
    if (path.endsWith('refreshToken')) {
      return [200, { code: 200, data: { accessToken: 'new', refreshToken: 'next', accessTokenExpiresIn: 60 } }]
    }
    return token === 'new' ? [200, { code: 200, data: path }] : [401, { code: 401 }]
  }
  const answers = await Promise.all([
    get('/a'),
    get('/b'),
    askVj({ url: 'c' }) as ReturnType<typeof get>,
    requestPmz(pmzApi.pmzVideosave, {} as never, 'POST'),
  ])
  expect(answers.map(({ data }) => data)).toEqual(['lnqapi/a', 'lnqapi/b', 'vj/c', expect.stringMatching(/^pmz/)])
  expect(seen.filter(({ path }) => path.endsWith('refreshToken'))).toHaveLength(1)
  expect(storage.get('tokenExpireTime')).toBeGreaterThan(Date.now())

  // The new token came with a lifetime of 60, and its own refresh is sent within 50 s, without a
  // request that fails first.
  await vi.advanceTimersByTimeAsync(50_000)
  expect(seen.filter(({ path }) => path.endsWith('refreshToken'))).toHaveLength(2)
})

test.each([
  { left: 11, wait: 5000 },
  { left: undefined, wait: 50_000 },
])('after a restart, a token with $left s left is refreshed after $wait ms', async ({ left, wait }) => {
  renewable()
  // Real milliseconds pass before the expiry is read. The extra 500 keep the time left from
  // falling below 11 s. Without `left`, the test stores no expiry.
  if (left) userStorage.set('tokenExpireTime', Date.now() + 1000 * left + 500)
  backend = () => [200, { code: 200, data: { accessToken: 'new' } }]
  initTokenRefreshTimer()
  // One millisecond short of the wait nothing may be sent, so the two steps pin the exact delay.
  await vi.advanceTimersByTimeAsync(wait - 1)
  expect(seen).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  expect(storage.get('access_token')).toBe('new')
})

test("a session that can't be renewed ends once, with one dialog, and leaves no data", async () => {
  renewable()
  storage.set('userInfo', { nickName: '小雨' } as OwnProfile)
  // The refresh succeeds, but the new token is refused too. The clients must then give up instead
  // of renewing again and again.
  backend = ({ path }) =>
    path.endsWith('refreshToken') ? [200, { code: 200, data: { accessToken: 'new' } }] : [401, '']
  const calls = await Promise.allSettled([get('/a'), get('/b')])
  expect(calls.map(({ status }) => status)).toEqual(['rejected', 'rejected'])
  expect(confirm).toHaveBeenCalledOnce()
  expect(navigateTo).toHaveBeenCalledWith('/pages/login/login')
  // A key without a value reads as an empty string.
  for (const key of ['access_token', 'refreshToken', 'userid', 'userInfo'] as const) expect(storage.get(key)).toBe('')
  expect(useUserStore().isLogin).toBe(false)
})

test("a response for the previous user doesn't affect the next one", async () => {
  renewable()
  // Holds the resolvers in the order of the requests: 0 to 3 are the calls below, and 4 is the
  // refresh that the 401 for number 3 sets off.
  const answers: ((reply: Reply) => void)[] = []
  backend = () => new Promise((resolve) => answers.push(resolve))
  const late = Promise.allSettled([
    get('/expired'),
    get('/kicked'),
    requestPmz(pmzApi.pmzVideosave, {} as never, 'POST'),
    get('/renewed'),
  ])
  await vi.waitFor(() => expect(answers).toHaveLength(4))
  answers[3]([401, ''])
  await vi.waitFor(() => expect(answers).toHaveLength(5))
  // From here on, the remaining answers belong to the former user, including a renewed token that
  // would overwrite the new one if it were stored.
  logIn('someone else')
  answers[0]([401, ''])
  answers[1]([200, { code: 1007, message: '' }])
  answers[2]([200, { code: '20004' }])
  answers[4]([200, { code: 200, data: { accessToken: 'of the former user' } }])
  expect((await late).every(({ status }) => status === 'rejected')).toBe(true)
  // Runs timers that are still waiting, so that a late refresh or dialog would show up in the
  // checks below.
  await vi.runAllTimersAsync()
  expect(storage.get('access_token')).toBe('someone else')
  expect(confirm).not.toHaveBeenCalled()
  expect(reLaunch).not.toHaveBeenCalled()
})

test.each<Reply>([
  [200, '<!DOCTYPE html><title>欢迎入住，请先登录无线网</title>'],
  [504, 'upstream request timeout'],
  [503, ''],
  [504, { code: 504, message: 'Gateway Timeout' }],
  [520, 'error code: 520'],
  [200, { code: 500, msg: '系统异常，请稍后重试' }],
  [500, { code: 500, message: '服务器内部错误' }],
  [200, { code: 500, msg: 'java.lang.NullPointerException' }],
])("responses of networks, gateways and broken backends don't count, in any client: %i %j", async (...reply) => {
  backend = () => reply
  const calls = [
    ask({ url: 'a' }),
    askFrs({ url: 'a' }),
    get('/a'),
    requestPmz(pmzApi.pmzVideosave, {} as never, 'POST'),
  ]
  // Some clients resolve with such a body and others reject, so either result is taken. It must be
  // neither a success nor a refusal, because nobody knows whether the request was carried out.
  for (const call of await Promise.allSettled(calls)) {
    const failure = call.status === 'rejected' ? call.reason : call.value
    expect([succeeded(failure), isRefusal(failure)]).toEqual([false, false])
  }
})

// `test.each` spreads the array of a row over the parameters, so each reply is wrapped once more
// to arrive whole.
test.each<Reply[]>([
  [[504, { code: 504, message: 'Gateway Timeout' }]],
  [[200, { code: 500, msg: '系统异常，请稍后重试' }]],
])('a request that failed at a gateway or a broken backend is repeated with the same key', async (reply) => {
  backend = () => reply
  await ask({ url: 'order/add' }).catch(() => undefined)
  backend = () => [200, { code: 0 }]
  // The first round repeats the lost request and needs its key, so that the backend can recognize
  // it. Once that has succeeded, the second round is a new order and needs a key of its own.
  for (let time = 0; time < 2; time++) await ask({ url: 'order/add' })
  const [lost, again, another] = seen.map(({ number }) => number)
  expect(lost).toBeTruthy()
  expect(again).toBe(lost)
  expect(another).not.toBe(lost)
})

// `undefined` means that the backend can't tell: it lacks the path or sends no `isDone`. Outages
// and an expired session reject instead, since asking again later may give an answer.
test.each<[status: number, body: unknown, outcome: unknown]>([
  [200, { code: 200, data: { isDone: true, response: { code: 0 } } }, { isDone: true, response: { code: 0 } }],
  [404, '<!DOCTYPE html><title>Not Found</title>', undefined],
  [200, { code: 500, msg: '暂无数据' }, undefined],
  [200, { code: 200, data: null }, undefined],
  [502, '<html>Bad Gateway</html>', { errMsg: 'request:fail' }],
  [200, { code: 500, msg: '系统异常，请稍后重试' }, { errMsg: 'request:fail' }],
  [401, { code: 401 }, { code: 401 }],
])('whether a request was done, by the response %i %j', async (status, body, outcome) => {
  logIn('token')
  backend = () => [status, body]
  // Turns a rejection into a value, so that one comparison serves both kinds of outcome.
  const result = await closeRequest('key').catch((error) => error)
  if (outcome) expect(result).toMatchObject(outcome)
  else expect(result).toBeUndefined()
  expect(isGuest()).toBe(status === 401)
})

test('the body distinguishes a missing record from an outage or a rate limit, whatever the HTTP status', async () => {
  const read = () => Promise.all([ask, askFrs, askVj].map((ask) => dataIfFound(ask({ url: 'a' }) as Promise<Body>)))
  // A code of 500 counts as a missing record even without a message, whether the HTTP status is
  // 200 or 500.
  for (const response of [{ code: 500, msg: '暂无数据' }, { code: '500' }, { code: 501, message: '没有数据' }]) {
    for (const status of [200, 500]) {
      backend = () => [status, response]
      expect(await read()).toEqual([undefined, undefined, undefined])
    }
  }
  const failures: Reply[] = [
    [200, { code: 503 }],
    [200, { code: 500, msg: '服务繁忙，请稍后再试' }],
    [200, { code: 500, msg: '系统异常，请稍后重试' }],
    [200, { code: 500, msg: '访问过于频繁，请稍候再试' }],
    [500, { code: 500, msg: '系统异常，请稍后重试' }],
    [500, { status: 500, error: 'Internal Server Error' }],
  ]
  for (const reply of failures) {
    backend = () => reply
    await expect(read()).rejects.toMatchObject(reply[1] as object)
  }
})

// Similar words don't make an outage: “检测到账号异常” contains “异常” like “系统异常”, but is about the user's
// account and stays a refusal.
test.each(['余额不足', '验证码错误', '检测到账号异常', '操作频繁，请稍后再试', ''])(
  'an ordinary refusal stays one where its code is 500, too: “%s”',
  async (msg) => {
    backend = () => [200, { code: 500, msg, message: msg }]
    const calls = [ask({ url: 'a' }), askFrs({ url: 'a' }), get('/a'), requestPmz(pmzApi.GetUser, {})]
    for (const call of calls) expect(isRefusal(await call.catch((error) => error))).toBe(true)
  },
)

test("a success without data isn't shown with its success message", () => {
  toastError({ code: 0, msg: '操作成功', data: null })
  expect(vi.mocked(toast).mock.calls).toEqual([['操作失败，请重试']])
})

test('an error without a message gets one, once, in every client', async () => {
  backend = () => [200, { code: 500 }]
  // Functions, so that each request starts after the toasts are cleared. A client that had already
  // shown a toast itself would make two calls.
  const calls = [
    () => ask({ url: 'a' }),
    () => askFrs({ url: 'a' }),
    () => askVj({ url: 'a' }),
    () => get('/a'),
    () => requestPmz(pmzApi.pmzVideosave, {} as never, 'POST'),
  ]
  for (const call of calls) {
    vi.mocked(toast).mockClear()
    toastError(await call().catch((error) => error))
    expect(vi.mocked(toast).mock.calls).toEqual([['操作失败，请重试']])
  }
})

test('the dating client shows errors that the user can solve', async () => {
  // Returns the first toast and the message of the result, which is the response body if the
  // request succeeds.
  const say = async (status: number, body: unknown, options = {}) => {
    vi.mocked(toast).mockClear()
    backend = () => [status, body]
    const failure = await lnqRequest({ url: '/x', data: { a: '', b: null, c: 0, d: false }, ...options }).catch(
      (e) => e,
    )
    return [vi.mocked(toast).mock.calls[0]?.[0], failure.message]
  }
  // The toast for 403 has a fixed text, while the rejection keeps the backend's own message.
  expect(await say(200, { code: 403, message: '不可见' })).toEqual(['暂无权限操作', '不可见'])
  expect(await say(200, { code: 404, message: '无' }, { hideErrorTip: true })).toEqual([undefined, '无'])
  expect(await say(502, '<html>')).toEqual([undefined, '网关错误'])
  expect(await say(200, { code: '200', message: '好' })).toEqual([undefined, '好'])
  backend = () => [500, { code: 500, message: '您还不是月老' }]
  expect(errorMessage(await get('/x').catch((error) => error))).toBe('您还不是月老')
  // The empty string and null are left out of the query, but 0 and false are values and stay.
  expect(seen[0].path).toBe('lnqapi/x?c=0&d=false')
})

// An empty code, null and the number 0 count as done, but the string "0" and a missing code don't.
// Code 1 is refused without a toast.
test.each<[unknown, 'done' | 'refused', string | undefined]>([
  [{ code: 200 }, 'done', undefined],
  [{ code: '' }, 'done', undefined],
  [{ code: 0 }, 'done', undefined],
  [{ code: null }, 'done', undefined],
  [{ code: '0', message: '内容违规' }, 'refused', '内容违规'],
  [{ code: 1, message: '安静' }, 'refused', undefined],
  [{ message: '没有代码' }, 'refused', '没有代码'],
])('the children’s backend answers %j: %s', async (body, outcome, told) => {
  backend = () => [200, body]
  const settled = await requestPmz(pmzApi.pmzVideoselectById, '17', 'POST').then(
    () => 'done',
    () => 'refused',
  )
  expect([settled, vi.mocked(toast).mock.calls[0]?.[0]]).toEqual([outcome, told])
  // A string is sent as it is, not encoded as JSON with quotes around it.
  expect(seen[0].body).toBe('17')
})

test('an upload needs a URL in its response, and long ids keep their last digits', async () => {
  const response = async (text: string) => {
    vi.stubGlobal(
      'XMLHttpRequest',
      class {
        upload = {}
        status = 200
        responseText = text
        onload = () => {}
        open() {}
        setRequestHeader() {}
        /**
         * Looks up `onload` only when called, so it runs the handler that the client has assigned
         * by then.
         */
        send = () => this.onload()
      },
    )
    return upload('file/lnqUpload', new Blob(['x'])).catch(() => 'failed')
  }
  // As a number, the id would become 12345678901234568. The size is small enough to be exact and
  // stays a number.
  expect(await response('{"code":200,"data":{"id":12345678901234567,"size":12345678901234}}')).toEqual({
    code: 200,
    data: { id: '12345678901234567', size: 12345678901234 },
  })
  // Some file servers answer with the bare URL, which is wrapped so that callers find it in
  // `data`.
  expect(await response('https://files.example/a.jpg')).toMatchObject({ data: 'https://files.example/a.jpg' })
  // The status is 200 here too, so only the missing URL reveals the failure.
  expect(await response('<html>too large</html>')).toBe('failed')
  expect(await response('{"code":5000}')).toBe('failed')
  expect(toast).toHaveBeenLastCalledWith('上传图片大小超出限制')
})
