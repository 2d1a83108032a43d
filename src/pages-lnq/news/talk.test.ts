/*
 * Plays conversations, contact exchanges and photo requests between the user of the app and other
 * people, who act through direct API requests. A test usually opens a page as one user, lets the
 * peer send or answer with the peer's own login, and calls flush so that the result reaches the
 * screen without reopening the page. Some checks read the state back through the peer's login,
 * which shows what the backend returns to the other side.
 */
import { expect, test } from 'vitest'
import { hideTopPage, showTopPage, navigateTo, pageStack } from '@/platform/navigation'
import { PENDING, requests } from '../../../backend/lnq/consent'
import { seededPerson } from '../../../backend/seed/people'
import {
  back,
  flush,
  openApp,
  otherUsers,
  screenText,
  tap,
  type,
  withoutNetwork,
  withServerErrors,
} from '../../../test/app'

/**
 * Positions of seeded people, as logIn, openApp and seededPerson take them; the API wants
 * lnqUserId instead.
 */
const [SU, XU, SONG, NEW_HERE] = [2, 10, 13, 20]
const CHAT = '/pages-lnq/news/chatFrame/chatFrame'
const song = async () => {
  const { map, request, token } = await otherUsers().logIn(SONG)
  return { id: map.lnqUserId as string, request, token }
}
const write = async (text: string) => {
  await type('发消息...', text)
  await tap('发送')
}

test('two users write to each other, and an unsent message arrives once when it is sent again', async () => {
  await openApp('/pages-lnq/news/news', { as: SU })
  expect(screenText()).toMatch(/喜讯[^]*宋子墨[^]*未读[^]*周末可能会下雪/)
  await tap('宋子墨')
  await write('好呀，几点？')
  const peer = await song()
  // Song's first friend is the user of the app, which gives the id that Song has to write to.
  const su = (await peer.request('lnqapi/friend/list')).data[0].id
  const receivedTexts = async () =>
    (await peer.request('lnqapi/message/private/history', { friendId: su, page: 1, size: 20 })).data.map(
      ({ content }: { content: string }) => content,
    )
  // The history starts with the newest message, so the one just written is at index 0.
  expect((await receivedTexts())[0]).toBe('好呀，几点？')
  const reply = (content: string) =>
    peer.request('lnqapi/message/private/send', { tmpId: content, recvId: su, content, type: 0 })
  await reply('十点，南门见')
  await flush()
  expect(screenText()).toContain('十点，南门见')

  await withoutNetwork(async () => {
    await write('那我带相机')
    // The peer's request still gets through here; withoutNetwork cuts off just the app.
    await reply('记得穿厚一点')
  })
  expect(screenText()).toContain('重发')
  // This attempt fails at the server, so the message stays marked and has to survive closing the
  // page below.
  await withServerErrors(() => tap('重发'))
  // The socket reconnects and gets the missed messages.
  await flush(11_000)
  expect(screenText()).toContain('记得穿厚一点')
  await back()
  await tap('宋子墨')
  await tap('重发')
  expect(screenText()).not.toContain('重发')
  // One write and two retries must leave a single copy.
  expect((await receivedTexts()).filter((content: string) => content === '那我带相机')).toHaveLength(1)
  await back()
  expect(screenText()).not.toContain('[未读]')
})

test("a tap on the other user's picture opens their profile, except in conversations with teachers", async () => {
  await openApp('/pages/login/login')
  const { id: recvId } = await song()
  const pageAfterTap = async (type?: 'teacher') => {
    await openApp(CHAT, { as: SU, query: { recvId, type } })
    // The first line that isn't the user's own shows the peer's picture.
    document.querySelector<HTMLElement>('.line:not(.mine) .user-face')!.click()
    await flush(500)
    return pageStack().at(-1)!.route
  }
  expect(await pageAfterTap()).toBe('/pages-lnq/index/userDetail')
  expect(await pageAfterTap('teacher')).toBe(CHAT)
})

test('all unread messages can be read, even if there are many', async () => {
  await openApp('/pages/login/login')
  const [peer, { map }] = [await song(), await otherUsers().logIn(SU)]
  for (let number = 1; number <= 30; number++) {
    const content = `第${number}条消息`
    await peer.request('lnqapi/message/private/send', { tmpId: content, recvId: map.lnqUserId, content, type: 0 })
  }
  await openApp('/pages-lnq/news/news', { as: SU })
  await tap('宋子墨')
  // The first of the 30 messages is the oldest, so it's on the screen only if the page has loaded
  // that far back.
  expect(screenText()).toContain('第1条消息')
  // A push message opens the conversation before the number of unread messages is known.
  await openApp(CHAT, { as: SU, query: { recvId: peer.id } })
  expect(screenText()).toContain('第1条消息')
})

test('the welcome is shown once, above the first messages', async () => {
  const { map, request } = await otherUsers().logIn(NEW_HERE)
  const peer = await song()
  await peer.request('lnqapi/message/private/send', {
    tmpId: 'first',
    recvId: map.lnqUserId,
    content: '你好呀',
    type: 0,
  })
  await openApp(CHAT, { as: NEW_HERE, query: { recvId: peer.id } })
  const welcomeVideo = () => document.querySelector('video[src*="kaiping"]')
  expect(screenText()).toContain('你好呀')
  expect(welcomeVideo()).not.toBeNull()
  await peer.request('lnqapi/message/private/send', { tmpId: 'next', recvId: map.lnqUserId, content: '在吗', type: 0 })
  await flush()
  // The welcome goes away while the page stays open, once the next message has arrived.
  expect(welcomeVideo()).toBeNull()
  expect((await request('lnqapi/user/toHello')).data).toBe(false)
})

test('the first message of a conversation arrives although the connection was lost', async () => {
  const viewer = await otherUsers().logIn(NEW_HERE)
  const peer = await otherUsers().logIn(XU)
  await openApp(CHAT, { as: NEW_HERE, query: { recvId: peer.map.lnqUserId } })
  await withoutNetwork(async () => {
    const message = { tmpId: 'hello', recvId: viewer.map.lnqUserId, content: '很高兴认识你', type: 0 }
    // Checks that the backend accepted the message, so that one missing below means the app didn't
    // fetch it.
    expect(await peer.request('lnqapi/message/private/send', message)).toMatchObject({ code: 200 })
  })
  await flush(11_000)
  expect(screenText()).toContain('很高兴认识你')
})

test('a phone number is visible on the other phone after its owner has agreed', async () => {
  const peer = await song()
  await openApp(CHAT, { as: SU, query: { recvId: peer.id } })
  await tap('交换手机号')
  expect(screenText()).toContain('是否申请交换手机号？')
  await tap('确定')
  expect(screenText()).toMatch(/我想要和您交换手机号[^]*等待通过/)
  const [{ applyId }] = (await peer.request('lnqapi/user/applyPage', { currentPage: 1, pageSize: 0 })).data.records
  await peer.request(`lnqapi/user/passApply?applyId=${applyId}&status=2`)
  await flush()
  // The number arrives in the open conversation; the page isn't loaded again.
  expect(screenText()).toContain('宋子墨的手机号: 138')
})

test("exchanging WeChat ids needs one of one's own", async () => {
  const [peer, me] = [await song(), await otherUsers().logIn(SU)]
  for (const { request } of [peer, me]) await request('lnqapi/user/addWx?wx=')
  await openApp(CHAT, { as: SU, query: { recvId: peer.id } })
  await tap('交换微信')
  await tap('确定')
  // The first confirmation creates no request yet: the app wants the user's own id before it goes
  // out.
  expect(screenText()).not.toContain('等待通过')
  await type('请输入微信号', 'su_wanqing')
  await tap('确定')
  expect(screenText()).toMatch(/我想要和您交换微信[^]*等待通过/)
  const [{ applyId }] = (await peer.request('lnqapi/user/applyPage', { currentPage: 1, pageSize: 0 })).data.records
  const agree = () => peer.request(`lnqapi/user/passApply?applyId=${applyId}&status=2`)
  // Agreeing is refused as well until the peer has added an id. The request has to stay open
  // meanwhile, because the same applyId is used again below.
  expect((await agree()).message).toContain('添加我的微信号')
  await peer.request('lnqapi/user/addWx?wx=song_zimo')
  await agree()
  await flush()
  expect(screenText()).toContain('宋子墨的微信号: song_zimo')
})

test('a request for photos is answered in the notices, and both see the result', async () => {
  const { request: ask, id: userId } = await song()
  await (await otherUsers().logIn(SU)).request('lnqapi/user/exchangePhoto', { userId })
  // The page is opened directly, so it has to open the socket itself.
  await openApp('/pages-lnq/news/systemMessage/systemMessage', { as: SU })
  expect(screenText()).toContain('您申请查看对方的照片')
  expect(screenText()).toMatch(/照片查看申请[^]*用户申请查看您的照片，请选择同意或拒绝/)
  const state = async () => (await ask('lnqapi/user/myExchangePage', { currentPage: 1, pageSize: 1 })).data.records[0]
  await withServerErrors(() => tap('拒绝'))
  // Status 1 is an open request and 3 a refused one; a failed answer must leave it at 1.
  expect((await state()).status).toBe(1)
  await tap('拒绝')
  expect(screenText()).toContain('已拒绝申请')
  expect((await state()).status).toBe(3)
  // A refusal also withdraws the user's own request to the same person.
  expect(screenText()).not.toContain('您申请查看对方的照片')
})

test('all open requests for photos can be answered', async () => {
  await openApp('/pages/login/login')
  const [personId, askedId] = [SONG, SU].map((position) => seededPerson(position).id)
  // The requests go straight into the backend's store, without the API.
  for (let number = 0; number < 12; number++) requests.add({ personId, askedId, what: 'photos', status: PENDING })
  await openApp('/pages-lnq/news/systemMessage/systemMessage', { as: SU })
  // Cards with buttons are those that still wait for an answer.
  const openRequests = [...document.querySelectorAll('.request-card')].filter(
    (card) => card.textContent?.includes('查看您的照片') && card.querySelector('.buttons'),
  )
  expect(openRequests).toHaveLength(12)
})

test('a conversation with a user who is no longer single closes once, without closing other pages', async () => {
  const peer = await song()
  await openApp('/pages-lnq/news/news', { as: SU })
  await tap('宋子墨')
  await peer.request('lnqapi/user/removeSingle', {})
  // Keeps the page object itself, because a route alone couldn't tell this conversation from
  // another one.
  const [, talk] = pageStack().slice(-2)
  // Showing the page again may notice the change a second time, but one tap must be enough to
  // close it.
  for (let time = 0; time < 2; time++) {
    hideTopPage()
    showTopPage()
  }
  await flush()
  // Another page now covers the conversation. The tap must remove the conversation from beneath it
  // and not the page on top.
  await navigateTo('/pages-lnq/mine/mine')
  await tap('知道了')
  expect(pageStack()).not.toContain(talk)
  expect(pageStack().map(({ route }) => route)).toEqual([
    '/pages/tabbar/home',
    '/pages-lnq/news/news',
    '/pages-lnq/mine/mine',
  ])
})

test('users who are no longer single can read their conversations, but not write', async () => {
  await openApp('/pages-lnq/news/news', { as: SU })
  const me = await otherUsers().logIn(SU)
  // The status changes after the list was opened, so the app has to notice it when the user goes
  // on to a conversation.
  await me.request('lnqapi/user/removeSingle', {})
  await tap('阿澈')
  expect(screenText()).toContain('您已脱单')
  await tap('查看聊天记录')
  expect(screenText()).toMatch(/好好休息[^]*这里只能查看聊天记录/)
})
