/*
 * Drives the conversation pages, and in several tests a second user talks to the same backend
 * through requests and a socket. Other helpers cut the network, delay frames or cause server
 * errors, so the tests can check which text stays in the field, how often a message arrives and
 * how a page recovers. The second user joins the session with ids from the app's login and open
 * page, so these must exist first.
 */
import { expect, test, vi } from 'vitest'
import { userId } from '@/common/session'
import { currentPage } from '@/platform/navigation'
import {
  back,
  flush,
  openApp,
  otherUsers,
  screenText,
  tap,
  type,
  withLateFrames,
  withoutNetwork,
  withServerErrors,
} from '../../../test/app'

test('a saved reply keeps the input, and exchanges wait for an answer', async () => {
  await openApp('/pages-vq/message/leavetab', { as: 20 })
  await tap('前端工程师')
  await flush(600)
  await tap('交换微信')
  expect(screenText()).toContain('双方回复后才能使用')

  await type('发消息...', '没写完的话')
  await tap('常用语')
  await tap('添加修改')
  await tap('添加常用语')
  // Spaces alone count as an empty phrase and are refused.
  await type('请输入您经常使用的回复语', '   ')
  await tap('完成')
  expect(screenText()).toContain('请添加常用语')
  // The spaces at both ends must be removed, while `&` and `#` must survive being stored and sent.
  await type('请输入您经常使用的回复语', ' 薪资 & 福利 # 面谈 ')
  await tap('完成')
  await flush(600)
  await back()
  await tap('薪资 & 福利 # 面谈')
  expect([...document.querySelectorAll('.bubble')].at(-1)?.textContent).toBe('薪资 & 福利 # 面谈')
  // Choosing a phrase sends it at once, so the unfinished text typed earlier has to be still in
  // the field.
  expect(document.querySelector('textarea')?.value).toBe('没写完的话')

  await tap('常用语')
  const phrase = [...document.querySelectorAll('.phrase-panel li button')].at(-1)!
  // Holds the phrase down until the question appears: there is a `pointerdown` but no release
  // during the flush.
  const remove = async () => {
    phrase.dispatchEvent(new Event('pointerdown'))
    await flush(500)
    await tap('确定')
  }
  await withoutNetwork(async () => {
    await remove()
    expect(screenText()).toContain('网络异常，请重试')
  })
  // The same element is checked before and after. A failed removal must leave it in the document,
  // and only the successful one may take it out.
  expect(phrase.isConnected).toBe(true)
  await remove()
  expect(phrase.isConnected).toBe(false)
})

test("a conversation that isn't possible shows the reason immediately", async () => {
  await openApp('/pages-vq/message/privateChat', { as: 2, query: { author: '0', shenfen: 5, toshenfen: 4 } })
  // There is no flush after opening, so the reason must already be on the screen.
  expect(screenText()).toContain('该用户不存在重新加载')
})

test('the line below the title describes the master and calls them', async () => {
  const call = vi.spyOn(window, 'open').mockReturnValue(null)
  await openApp('/pages-vq/tabbar/index', { as: 12 })
  const { map } = await otherUsers().logIn(4)
  await openApp('/pages-vq/message/privateChat', { query: { author: map.vqappUserId, shenfen: 5, toshenfen: 4 } })
  // The `s` flag lets the dot match line breaks between the name and the skills, and `\S` makes
  // sure that the skills aren't empty.
  expect(screenText()).toMatch(/周大勇.*专业技能：\S/s)
  await tap('打电话')
  expect(call).toHaveBeenCalledWith('tel:13800000004', '_self')
})

test('a number can be called as soon as its owner has replied, also if the position was deleted', async () => {
  const call = vi.spyOn(window, 'open').mockReturnValue(null)
  await openApp('/pages-vq/tabbar/index', { as: 5 })
  const { map, token, request } = await otherUsers().logIn(3)
  const query = { author: map.vqappUserId, shenfen: 5, toshenfen: 3, operationId: '7' }
  await openApp('/pages-vq/message/privateChat', { query })
  await type('发消息...', '还在招聘吗？')
  await tap('发送')
  // The same conversation seen from the other side: the page has `shenfen: 5` and `toshenfen: 3`,
  // so here 3 is the sender and 5 the receiver, who is the user of the app.
  const participants = { fromType: 3, toType: 5, toMemberId: userId('vq'), operationId: '7' }
  const { sessionId } = (await request('vqapp/chat/getSession', participants)).data
  // The path contains the sender's own id, which is the `author` of the app's page. This answer is
  // what makes the call possible.
  otherUsers().open(`vaxi-api/vqapp/websocket/chatLog/${query.author}/${sessionId}`, token).send({ content: '您好' })
  await flush()
  await tap('打电话')
  expect(call).toHaveBeenCalledWith('tel:13800000003', '_self')
})

test('a report closes its page after the backend has accepted it', async () => {
  const query = { targetId: '1797980962968333395', targetType: 2 }
  await openApp('/pages-vq/message/jubao', { as: 2, query })
  await tap('确认提交')
  expect(screenText()).toContain('请输入举报描述')
  await type('请补充说明…', '上门后临时加价')
  await tap('确认提交')
  await flush(1500)
  expect(currentPage().route).not.toContain('jubao')

  // The same target is reported a second time. The backend refuses it, so the page has to stay
  // open and keep the text, which the next visit offers again.
  await openApp('/pages-vq/message/jubao', { query })
  await type('请补充说明…', '再说一次')
  await tap('确认提交')
  await flush(1500)
  expect(screenText()).toContain('您已举报过')
  expect(currentPage().route).toContain('jubao')

  await openApp('/pages-vq/message/jubao', { query })
  await tap('继续编辑')
  expect(document.querySelector('textarea')?.value).toBe('再说一次')
})

test('only documents with http URLs are shown', async () => {
  for (const url of ['javascript:alert(1)', 'data:text/html,x', 'file:///etc/passwd', 'blob:x']) {
    await openApp('/pages-vq/message/yulan', { query: { url } })
    expect(screenText()).toContain('该文件无法预览')
  }
  await openApp('/pages-vq/message/yulan', { query: { url: 'https://files.test/a b.pdf?x=1&y=2#3' } })
  // The document's address is itself a parameter of the viewer's address. Reading it back shows
  // that `&y=2#3` wasn't cut off and that the space became `%20`.
  const file = new URL(document.querySelector('iframe')!.src).searchParams.get('file')
  expect(file).toBe('https://files.test/a%20b.pdf?x=1&y=2#3')
})

test('a filter without matches is no reason to say that there are no messages', async () => {
  await openApp('/pages-vq/message/leavetab', { as: 1 })
  expect(screenText()).toContain('很合适，方便的话明天下午三点来公司聊聊')
  await tap('新消息')
  // 暂无消息 would claim that there are no messages at all, but here only the filter has no matches.
  expect(screenText()).not.toMatch(/很合适|暂无消息/)
  expect(screenText()).toContain('暂无内容')
})

test('on a bad connection, a job seeker and an employer get each message once', async () => {
  await openApp('/pages-vq/message/leavetab', { as: 2 })
  await tap('用户界面设计师')
  await flush(600)
  // The ids are read while the conversation is open, because the second user needs them to find
  // the same session.
  const { author, operationId } = currentPage().query
  const employer = await otherUsers().logIn(3)
  const participants = { fromType: 3, toType: 5, toMemberId: userId('vq'), operationId }
  const { sessionId } = (await employer.request('vqapp/chat/getSession', participants)).data
  const socket = otherUsers().open(`vaxi-api/vqapp/websocket/chatLog/${author}/${sessionId}`, employer.token)
  // The backend sends messages again after they were read, so each id counts once.
  const receivedTexts = () => [...new Map(socket.frames.slice(1).map(({ id, content }) => [id, content])).values()]
  // A text that occurs n times splits the screen into n + 1 parts.
  const countOf = (text: string) => screenText().split(text).length - 1

  const say = async (text: string) => {
    await type('发消息...', text)
    await tap('发送')
  }
  await say('好的，稍后发您')
  expect(receivedTexts()).toEqual(['好的，稍后发您'])
  // Nothing may reach the other user while the network is gone. The unsent text stays in the
  // field, so that it can be sent later without typing it again.
  await withoutNetwork(async () => {
    await say('明天下午可以面试')
    await flush(3500)
    expect(screenText()).toContain('消息发送失败，请重试')
    expect(document.querySelector('textarea')?.value).toBe('明天下午可以面试')
    await tap('发简历')
    await flush(3500)
    // The lookbehind skips 消息发送失败, the error of the text message before, so only the failure of
    // the résumé matches.
    expect(screenText()).toMatch(/(?<!消息)发送失败，请重试/)
  })
  await flush(10_000)
  await tap('发送')
  // The text was tried twice, once offline and once now, but must arrive and appear only once.
  expect(receivedTexts()).toEqual(['好的，稍后发您', '明天下午可以面试'])
  expect(countOf('明天下午可以面试')).toBe(1)

  // The other user asks for the WeChat id while the conversation is closed.
  const query = { ...currentPage().query }
  await back()
  socket.send({ flag: 2, title: '', content: '', isAgree: 0 })
  await openApp('/pages-vq/message/privateChat', { query })
  await tap('同意')
  expect(screenText()).toContain('陈国栋的微信号')
  // Agreeing answers with a frame that has the user's own WeChat id as its title.
  expect(socket.frames.at(-1)).toMatchObject({ isAgree: 1, title: 'wanqing_design' })
})

test('a text with a late confirmation leaves its field, and can be sent again', async () => {
  await openApp('/pages-vq/message/leavetab', { as: 2 })
  await tap('用户界面设计师')
  await flush(600)
  const bubbles = () => [...document.querySelectorAll('.bubble')].filter(({ textContent }) => textContent === '没问题')
  // The confirmation takes 8000 and the text counts as failed before 6000 have passed, so it is
  // back in the field at first. After 14000 in all the confirmation has arrived, and the field
  // must be empty.
  await withLateFrames(8000, async () => {
    await type('发消息...', '没问题')
    await tap('发送')
    await flush(6000)
    expect(screenText()).toContain('消息发送失败，请重试')
    expect(document.querySelector('textarea')?.value).toBe('没问题')
    await flush(8000)
  })
  expect(document.querySelector('textarea')?.value).toBe('')
  await type('发消息...', '没问题')
  await tap('发送')
  // Sending the same words on purpose is a new message, not a repetition of the confirmed one.
  expect(bubbles()).toHaveLength(2)
})

test('a text that is typed before the messages are loaded stays, also if it was sent before', async () => {
  await openApp('/pages-vq/message/leavetab', { as: 2 })
  await tap('用户界面设计师')
  await flush(600)
  await type('发消息...', '收到')
  await tap('发送')
  const { query } = currentPage()
  // The new text is typed while the history, which contains the same words, is still on its way.
  // The old message must not be mistaken for a confirmation that empties the field.
  await withLateFrames(2000, async () => {
    await openApp('/pages-vq/message/privateChat', { query: { ...query } })
    await type('发消息...', '收到')
    await flush(3000)
  })
  expect(screenText()).toContain('收到')
  expect(document.querySelector('textarea')?.value).toBe('收到')
  await type('发消息...', '')
})

test('after an outage, trying again is possible immediately, and conversations load automatically later', async () => {
  await openApp('/pages-vq/message/leavetab', { as: 2 })
  await tap('用户界面设计师')
  const query = { ...currentPage().query }
  await withServerErrors(async () => {
    await openApp('/pages-vq/message/leavetab')
    expect(screenText()).toContain('重新加载')
    await openApp('/pages-vq/message/privateChat', { query })
    expect(screenText()).toContain('重新加载')
  })
  // Nothing is tapped here, so the page must load again by itself.
  await flush(4000)
  expect(screenText()).not.toContain('重新加载')
})
