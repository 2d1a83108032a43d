/*
 * Checks, in the running app, how push messages and launch links lead to pages. The tests open a
 * page, feed in a message or change the address, wait with `flush` for timers and navigation, and
 * then look at the route, the page stack or the visible text. They also cover when a banner must
 * stay away: push turned off, the user logged out, or the conversation already open.
 */
import type { PushPayload } from 'contract/vj/push'
import { expect, test } from 'vitest'
import { flush, openApp, screenText, tap } from '../test/app'
import { endSession } from './common/session'
import { pmztiaozhuan, tongzhi } from './openings'
import { confirm } from './platform/dialogs'
import { currentPage, pageStack } from './platform/navigation'
import { receivePush } from './platform/push'
import { storage } from './platform/storage'
import { requset } from './utils/requset'

const shown = () => currentPage().route
const query = () => currentPage().query

// The cases run in one session, so a payload is opened from the page that the previous one left.
// That is why the last case, which has no page, expects the boss page again.
test('a push message opens its page, with codes as strings or numbers', async () => {
  await openApp('/pages/tabbar/home', { as: 1 })
  // 'toString' exists on every plain object but isn't an area of its own, so it must fall back to
  // the notices of vq.
  const cases: [PushPayload, string][] = [
    [{ type: '1', isSpecial: '0' }, '/pages-vq/master/preempt'],
    [{ type: '1', isSpecial: 2 }, '/pages-vq/management/index'],
    [{ type: '2', flag1: '2' }, '/pages-vq/message/leavetab'],
    [{ type: '3', area: 'zvra' }, '/pages-qf/home/notice'],
    [{ type: '3', area: 'toString' as 'vq' }, '/pages-vq/message/message4'],
    [{ type: 11 as unknown as '11', identityLevel: '2' }, '/pages-frs/boss/index'],
    // No page belongs to this message, so the last page stays open.
    [{ type: '6', sid: '1' }, '/pages-frs/boss/index'],
  ]
  for (const [payload, page] of cases) {
    tongzhi({ payload })
    await flush(1000)
    expect(shown()).toBe(page)
  }
  // The number 4 comes back as '4', since the page's query holds strings.
  tongzhi({ payload: { type: '2', flag1: 4 } })
  await flush(1000)
  expect([shown(), query()]).toEqual(['/pages-vq/message/leave', { shenfen: '4' }])
})

// Same route and same order replaces the page; another order goes on top of it. The last two cases
// send the same message twice, and the stack must not grow the second time.
test('a push message replaces the page that it is about', async () => {
  const order = '/pages-vq/master/details'
  await openApp(order, { as: 4, query: { id: 1, isSpecial: 0 } })
  const cases: [PushPayload, string[]][] = [
    [{ type: '4', orderId: '1', isSpecial: 0 }, [order]],
    [{ type: '4', orderId: '2', isSpecial: 0 }, [order, order]],
    [{ type: '11', identityLevel: 2 }, [order, order, '/pages-frs/boss/index']],
    [{ type: '11', identityLevel: 2 }, [order, order, '/pages-frs/boss/index']],
  ]
  // Index of the order page in the stack, so that `slice` leaves out whatever lies beneath it.
  const below = pageStack().length - 1
  for (const [payload, pages] of cases) {
    const { id } = currentPage()
    tongzhi({ payload })
    await flush(1000)
    // A new id proves that even an identical page was really replaced; the routes alone would look
    // the same if nothing had happened.
    expect(currentPage().id).not.toBe(id)
    expect(
      pageStack()
        .slice(below)
        .map(({ route }) => route),
    ).toEqual(pages)
  }
})

test('a question is closed when the user opens a push message', async () => {
  await openApp('/pages/tabbar/home', { as: 1 })
  await flush(1000)
  // Kept as a promise without awaiting it, because it stays open until the push message closes the
  // dialog.
  const answer = confirm({ text: '确认取消订单吗？' })
  await flush(500)
  receivePush({ title: '已接单', text: '点击查看', payload: { type: '3' } })
  await flush(500)
  await tap('点击查看')
  await flush(500)
  expect(shown()).toBe('/pages-vq/message/message4')
  // The promise must settle with undefined, or code that waits for the answer would hang.
  expect(await answer).toBeUndefined()
  expect(screenText()).not.toContain('确认取消订单吗？')
})

test('users who have turned off push messages see none', async () => {
  await openApp('/pages/seting/yinsi', { as: 1 })
  const switchPush = async () => {
    document.querySelector<HTMLElement>('[role=switch]')!.click()
    await flush(500)
  }
  const receive = async (text: string) => {
    receivePush({ title: '陈医生', text, payload: { type: '3' } })
    await flush(500)
  }
  // Shows first that a banner does appear, so that its absence after the switch means something.
  // The texts differ, so a banner left over from before can't be mistaken for a new one.
  await receive('第一条')
  expect(screenText()).toContain('第一条')
  await switchPush()
  await receive('第二条')
  expect(screenText()).not.toContain('第二条')
  // Another phone of the user turns them on for the account, but not on this phone.
  await requset({ url: 'member/updateYinTiShi', data: { message16: 1 } })
  await openApp('/pages/seting/yinsi')
  // The switch must still be off here, although the account's value has just been set to 1.
  expect(document.querySelector('[role=switch]')!.ariaChecked).toBe('false')
  await switchPush()
  await receive('第三条')
  expect(screenText()).toContain('第三条')
})

test('users can turn on push messages although they have refused notifications', async () => {
  // Must be stored before the app opens, so that the app starts with the refusal in place.
  storage.set('permission:notifications', 'denied')
  await openApp('/pages/seting/yinsi', { as: 1 })
  // Looks the switch up again for each use, in case the page has rendered a new element.
  const pushSwitch = () => document.querySelector<HTMLElement>('[role=switch]')!
  const states = [pushSwitch().ariaChecked]
  // The first click turns push off and asks nothing, so there is no answer to tap. The second
  // turns it on and brings a question; the switch stays on even when that is cancelled.
  for (const answer of ['', '取消']) {
    pushSwitch().click()
    await flush(500)
    if (answer) await tap(answer)
    await flush(500)
    states.push(pushSwitch().ariaChecked)
  }
  expect(states).toEqual(['true', 'false', 'true'])
})

test('the next user of the phone sees no messages of the previous one', async () => {
  await openApp('/pages/tabbar/home', { as: 1 })
  receivePush({ title: '陈医生', text: '您的检查结果出来了', payload: { type: '3' } })
  await flush(500)
  expect(screenText()).toContain('您的检查结果出来了')
  endSession()
  await flush(1000)
  // Searches the whole document, so a banner outside the page would be found too.
  expect(document.body.textContent).not.toContain('您的检查结果出来了')
})

// For each conversation, a message from id 6 must show a banner and one from id 5, whose page is
// open, must not.
test('a message brings a banner unless its conversation is on the screen', async () => {
  // Pairs a page's address with a function that builds a payload for an id. In the last pair the
  // author is 1 for both messages and just `operationId` differs, so comparing authors alone would
  // hide the banner of 6.
  const conversations = [
    ['/pages-lnq/news/chatFrame/chatFrame?recvId=5', (recvId) => ({ type: '17', recvId, userType: '1' })],
    ['/pages-kvr/qin/liaotian?author=5', (author) => ({ type: '15', author })],
    ['/pages-kvr/qin/qinyouqun?shuju=5', (shuju) => ({ type: '15', shuju })],
    [
      '/pages-frs/message/privateChat?author=5&shenfen=1&toshenfen=2',
      (author) => ({ type: '11', identityLevel: 2, author }),
    ],
    ['/pages-qf/doctor/liaotian?author=5&shenfen=1&toshenfen=2', (author) => ({ type: '16', author, toshenfen: 2 })],
    ['/pages-qf/doctor/liaotian?author=5&shenfen=2&toshenfen=1', (author) => ({ type: '12', author, isFolk: 0 })],
    [
      '/pages-vq/message/privateChat?author=1&shenfen=5&toshenfen=3&operationId=5',
      (operationId) => ({ type: '2', flag1: 2, author: '1', shenfen: 5, toshenfen: 3, operationId }),
    ],
  ] satisfies [string, (id: string) => PushPayload][]
  await openApp('/pages/tabbar/home', { as: 1 })
  await flush(1000)
  for (const [page, payloadFor] of conversations) {
    await openApp(page, { as: 1 })
    for (const id of ['6', '5']) receivePush({ title: '小雨', text: `来自 ${id}`, payload: payloadFor(id) })
    await flush(500)
    expect(document.body.textContent).toContain('来自 6')
    expect(document.body.textContent).not.toContain('来自 5')
  }
})

test('a shared link opens its page once', async () => {
  await openApp('/pages/tabbar/home', { as: 1 })
  // Names two contents, a video page and an article. They open in turn, so the article ends on
  // top.
  history.replaceState(null, '', '/?identification=3&id=1&zvraId=1')
  pmztiaozhuan()
  await flush(1000)
  expect(shown()).toBe('/pages-qf/home/articleDetails')
  // An emptied query keeps a later call from opening the link again.
  expect(location.search).toBe('')
})

test('a notification that was tapped while the app was closed opens its page', async () => {
  await openApp('/pages/tabbar/home', { as: 1 })
  const open = async (data: string) => {
    history.replaceState(null, '', `/?push=${encodeURIComponent(data)}`)
    pmztiaozhuan()
    await flush(1000)
    return shown()
  }
  // Broken JSON, JSON without a type, and a type that is merely an inherited property name must
  // leave the home tab open.
  for (const invalid of ['{', '5', 'null', '{"type":"constructor"}'])
    expect(await open(invalid)).toBe('/pages/tabbar/home')
  expect(await open('{"type":"9","zvraUpOrderId":"7"}')).toBe('/pages-qf/home/orderStatus')
  expect(location.search).toBe('')
})

test('an invitation to a hall works without a referral code, which may not have loaded', async () => {
  // `fromcode` is present but empty, so `leixing` alone has to mark the link as an invitation.
  const link = '/?fromcode=&id=1&leixing=1&inviteUser=1'
  await openApp('/pages/tabbar/home', { as: 1 })
  history.replaceState(null, '', link)
  pmztiaozhuan()
  await flush(1000)
  expect(shown()).toBe('/pages-kvr/zor/jisi/jishi')
  expect(location.search).toBe('')

  // The same link is followed again as a guest, who must register or log in before reaching the
  // hall.
  endSession()
  await flush(1000)
  history.replaceState(null, '', link)
  pmztiaozhuan()
  await flush(1000)
  expect(shown()).toBe('/pages/login/zhuce')
  await tap('去登录')
  expect(shown()).toBe('/pages/login/login')
})
