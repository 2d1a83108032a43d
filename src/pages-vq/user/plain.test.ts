/*
 * Checks the wallet, article comments, customer service and charity pages against a backend with
 * plain and uneven data, such as numbers in place of strings and a card that isn't JSON. The
 * handlers keep their state in `wallet` and `comments`, so a payment or comment shows up when a
 * page loads again. `requests` records top-ups and withdrawals, including refused ones, and is
 * emptied between the steps.
 */
import { expect, test } from 'vitest'
import { currentPage } from '@/platform/navigation'
import { flush, openApp, screenText, tap, type, withLostResponses } from '../../../test/app'
import { stubBackend } from '../../../test/stub-backend'

/**
 * The user's own id, which differs from the article's author 21. New comments get it too, so they
 * count as the user's own and can be deleted.
 */
const ME = 11
/** Simulated backend that sends amounts as numbers, and entries without ids. */
const wallet = { money: 20, bills: [] as object[] }
const requests: object[] = []
const comments: object[] = []

/**
 * Puts the newest entry first. `manne` is 0 for money coming in and 1 for money going out, and it
 * is missing for a withdrawal that is still being checked.
 */
const bill = (title: string, money: number, manne?: number) =>
  wallet.bills.unshift({ title, money, manne, createTime: '2026-12-23 09:05' })
const at = stubBackend({
  paths: {
    'POST vqapp/member/selectMember': () => ({ id: ME, nickname: '林晓', money: wallet.money, zhifupassword: 'set' }),
    'POST vqapp/member/searchGetId': () => Response.json({ id: ME, nickname: '林晓' }),
    'POST vqapp/member/searchServerinfo': () => ({ weixinYinCang: '0', weixintixianyincang: 1 }),
    'GET vqapp/memberMoneyRecord/searchByMidZhangDan': () =>
      Response.json({ code: '0', data: wallet.bills, map: { money: wallet.money, shouru: 0, score: 8 } }),
    'POST vqapp/member/zhiFuOrder': (order) => {
      requests.push(order)
      // The page sends the amount as a string. Without `Number`, 20 and '30.5' would be joined to
      // '2030.5' instead of giving 50.5.
      wallet.money += Number(order.money)
      bill('余额充值', order.money, 0)
      return order.payType === 2 ? { payinfo: { prepay: 1 } } : 'order'
    },
    'POST vqapp/member/yongHuYuTiXian': (form) => {
      requests.push(form)
      // The request was recorded before this check, so a wrong password also counts in `requests`
      // but doesn't change the balance.
      if (form.mima !== '202612') return Response.json({ code: '500', msg: '支付密码错误' })
      wallet.money -= Number(form.money)
      bill('提现', form.money, 1)
      bill('提现审核中', form.money)
      return Response.json({ code: '0', msg: '已提交' })
    },

    'GET vqapp/article/selectByIdArticle': () => ({
      id: 5,
      mid: 21,
      nickname: '周师傅',
      content: '换阀芯',
      createTime: '昨天',
      leixing: '0',
      collectingFlag: '0',
    }),
    'POST vqapp/article/selectComment': () => comments,
    'POST vqapp/article/addArticleComments': (comment) => {
      // The ids start at 1, which is why the answer to the first comment is expected with
      // `parentId: '1'`.
      comments.push({ ...comment, id: comments.length + 1, mid: ME, times: '刚刚' })
    },

    'GET vqapp/publicWelfare/get': () => [{ id: 3, title: '为老人修灯', createTime: '2026-12-20' }],
    'POST vqapp/LiuYan/queryLiuYan': () => [
      { content: 'type7', type: 4, status: 1, times: '09:05' },
      { content: '没有卡片', type: '6', status: 0, times: '09:06' },
      { content: '{"id":7,"name":"空调维修","status":"抢单中","type":"user"}', type: 6, status: 0, times: '09:07' },
    ],
  },
})

test('the balance can be topped up and withdrawn', async () => {
  await openApp('/pages-vq/user/chongzhi', { as: 1, at })
  await type('请输入金额', '30.5')
  await tap('微信支付')
  await tap('立即支付')
  await tap('确认支付')
  await flush(2000)
  expect(requests.splice(0)).toEqual([{ money: '30.5', payType: 2 }])
  expect(currentPage().route).toBe('/pages/tabbar/home')

  await openApp('/pages-vq/user/money', { at })
  expect(screenText()).toMatch(/可提现余额（元）.*50\.5.*余额充值.*\+30\.5/s)
  document.querySelector<HTMLElement>('.page:last-of-type .van-button')!.click()
  await flush(400)
  expect(screenText()).not.toContain('微信')
  // The balance is 20 + 30.5 = 50.5, so 50.6 is just too much and 50.5 is the highest amount
  // allowed.
  await type('请输入金额', '50.6')
  expect(screenText()).toContain('输入金额超过可用余额')
  await type('请输入金额', '50.5')
  const withdraw = async (password: string) => {
    await tap('立即提现')
    for (const digit of password) await tap(digit)
    await flush(500)
  }
  // The backend receives this request, but the page never gets the answer and can't know whether
  // the money has left.
  await withLostResponses(() => withdraw('000000'))
  // This backend doesn't return whether an earlier withdrawal has succeeded.
  await withdraw('202612')
  expect(screenText()).toContain('请先核对余额')
  await tap('暂不提交')
  // Only the request with the lost answer was recorded. The second attempt was stopped by the
  // warning, so nothing is withdrawn twice by accident.
  expect(requests.splice(0)).toHaveLength(1)
  await withdraw('000000')
  await tap('继续提交')
  expect(screenText()).toContain('支付密码错误')
  // The refusal before was a clear answer, so this attempt goes through without another warning.
  await withdraw('202612')
  await flush(1000)
  expect(requests.splice(0)).toMatchObject([{}, { type: 0, money: '50.5', mima: '202612' }])
  expect(currentPage().route).toBe('/pages-vq/user/money')
  // The newest entry comes first. The one being checked has no amount behind its date, while the
  // withdrawal shows -50.5.
  expect(screenText()).toMatch(/提现审核中2026-12-23 09:05提现2026-12-23 09:05-50\.5余额充值/)
})

test('a comment shows its author and the answered user, and can be deleted', async () => {
  await openApp('/pages-vq/article/index', { as: 1, at, query: { id: 5 } })
  expect(document.querySelector('[aria-label="收藏"]')).toBeTruthy()
  const comment = async (hint: string, text: string) => {
    await type(hint, text)
    await tap('发送')
    await flush(1000)
  }
  await comment('说点什么吧...', '学到了')
  await tap('学到了')
  // The hint names the user who is answered, so finding this field shows that the tap on the
  // comment has switched to answering.
  await comment('回复：林晓', '再看一遍')
  const me = { aid: '5', nickname: '林晓', header: '', mids: '' }
  expect(comments).toMatchObject([
    { ...me, content: '学到了', parentId: '-1', message3: '' },
    { ...me, content: '再看一遍', parentId: '1', message3: '林晓' },
  ])
  expect(screenText()).toMatch(/2条评论.*删除/s)
})

test('cards in the customer service have a title, also unreadable ones', async () => {
  await openApp('/pages-vq/user/service', { as: 1, at })
  await flush(500)
  expect(screenText()).toContain('上门师傅入驻')
  await tap('订单')
  // The content 没有卡片 can't be parsed as a card, but still gets a title that says so.
  expect(screenText()).toContain('订单信息有误')
  await tap('空调维修')
  await flush(500)
  // The id is the number 7 in the card and the string '7' in the query of the opened page.
  expect(currentPage()).toMatchObject({ route: '/pages-vq/xuqiu/tsorderDetail', query: { id: '7' } })
})

test('a charity project without a text is listed, and opens', async () => {
  await openApp('/pages-vq/user/gongyi', { as: 1, at })
  await tap('为老人修灯')
  await flush(600)
  expect(currentPage().route).toBe('/pages-vq/user/gyxiangqing')
  expect(screenText()).toContain('为老人修灯')
})
