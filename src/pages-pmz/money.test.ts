/*
 * Follows money through the wallet pages: gifts become a balance, a balance is withdrawn, and a
 * top-up buys coins. The payments and withdrawals from a balance end with `enterPassword`, and the
 * expected amounts build on the steps before them. Lost responses, a double tap and a wrong
 * password are mixed in to check that money moves exactly once.
 */
import { expect, test } from 'vitest'
import { navigateTo } from '@/platform/navigation'
import { rows } from '../../test/records'
import {
  flush,
  openApp,
  otherUsers,
  screenText,
  tap,
  type,
  withLostResponses,
  withOtherFormats,
  withoutNetwork,
} from '../../test/app'

/**
 * The keypad has no button to confirm, so the last digit submits. The flush gives the request and
 * the page change after it time to finish.
 */
const enterPassword = async (digits = '202612') => {
  for (const digit of digits) await tap(digit)
  await flush(1500)
}

test('a gift for a video is exchanged for money, and withdrawn to a bank card with the pay password', async () => {
  await openApp('/pages-pmz/giftRecord/giftRecord', { as: 1 })
  await tap('收到的礼物')
  const buttons = [...document.querySelectorAll('button')]
  // Takes the last button whose whole label matches, because several gifts may offer the exchange.
  buttons.findLast(({ textContent }) => textContent!.trim() === '兑换')!.click()
  await flush(100)
  const confirmation = [...document.querySelectorAll<HTMLElement>('.popup-tip button')].at(-1)!
  // The second tap of a double tap.
  confirmation.dispatchEvent(new MouseEvent('click', { detail: 1, bubbles: true, cancelable: true }))
  // The question is still open after this click, so a double tap on the button that opens it
  // doesn't confirm the exchange.
  await flush(500)
  expect(screenText()).toContain('兑换后可获取8.00元')
  // The exchange fails here, and the question has to stay open so that the same button can be used
  // again.
  await withoutNetwork(async () => {
    confirmation.click()
    await flush(500)
  })
  expect(screenText()).toContain('兑换后可获取8.00元')
  confirmation.click()
  await flush(500)

  await openApp('/pages-pmz/billinquiry/qianbao', { as: 1, query: { type: '0' } })
  expect(screenText()).toMatch(/52\.00.*叶小满赠送1个泰迪熊.*\+8\.00/s)
  await tap('提现')
  await type('请输入金额', '0.5')
  await tap('立即提现')
  expect(screenText()).toContain('提现金额不能小于1元')
  await type('请输入金额', '20')
  await tap('微信')
  await tap('立即提现')
  expect(screenText()).toContain('您还未绑定微信,请先绑定？')
  await tap('取消')

  const card = {
    cardHolderName: '林知远',
    cardNumber: '6222021234567890123',
    cardType: '工商银行',
    phone: '13800000001',
  }
  // The card is stored through a second session before the page is opened again, so the page can
  // offer it. Its label ends with the last four digits.
  await (await otherUsers().logIn(1)).request('vj/userBankCard/add', card)
  await openApp('/pages-pmz/aboutPerson/withdrawalBalance', { as: 1, query: { withdrawalindex: '0' } })
  await tap('银行卡')
  await tap('选择银行卡')
  await flush(500)
  expect(screenText()).toContain('工商银行 尾号0123')
  await type('请输入金额', '20')
  await tap('立即提现')
  await enterPassword('111111')
  expect(screenText()).toContain('支付密码错误')
  expect(screenText()).not.toContain('成功')
  await tap('立即提现')
  await enterPassword()
  // The balance was 52.00, and 20 was withdrawn, which leaves 32.00. The attempt with the wrong
  // password must not have taken anything. The `s` flag lets the pattern span line breaks.
  expect(screenText()).toMatch(/32\.00.*审核中.*6222021234567890123/s)

  await withOtherFormats(() => openApp('/pages-pmz/billinquiry/qianbao', { as: 1, query: { type: '0' } }))
  expect([...document.querySelectorAll('.bill-row strong')].map(({ textContent }) => textContent)).toContain('提现')
})

test('a payment tops up the wallet, which buys coins', async () => {
  await openApp('/pages-pmz/billinquiry/qianbao', { as: 12, query: { type: '3' } })
  await tap('充值')
  await type('请输入充值金额', '12')
  await tap('确认充值')
  await tap('确认支付')
  await flush(1500)
  expect(screenText()).toMatch(/钱包余额.*12\.00.*余额充值.*\+12\.00/s)

  await openApp('/pages-pmz/aboutPerson/giftpay', { as: 12, query: { goldAmount: '100', price: '10' } })
  await tap('确认支付')
  await enterPassword()
  await openApp('/pages-pmz/billinquiry/billinquiry', { as: 12 })
  // Of the 12.00 that were paid in, 10 went into the coins, so 2.00 are left.
  expect(screenText()).toMatch(/2\.00.*我的金币1140/s)
})

test('a withdrawal of the whole balance can be repeated after a lost response, and is paid once', async () => {
  await openApp('/pages-pmz/aboutPerson/withdrawalBalance', { as: 1, query: { withdrawalindex: '1' } })
  // The group captures the number behind the label, so the test withdraws whatever the whole
  // balance is.
  const balance = /可提现余额\(元\)([\d.]+)/.exec(screenText())![1]
  await type('请输入金额', balance)
  await tap('立即提现')
  // The withdrawal is stored, but the page doesn't learn about it and can't know whether to repeat
  // it.
  await withLostResponses(() => enterPassword())
  // Money can be withdrawn from another balance without a question.
  await navigateTo('/pages-pmz/aboutPerson/withdrawalBalance', { withdrawalindex: '0' })
  await flush(500)
  await type('请输入金额', '5')
  await tap('立即提现')
  await enterPassword()
  expect(screenText()).toContain('申请成功')
  await flush(1500)
  // Returning to the page loads the balance again.
  expect(screenText()).toContain('可提现余额(元)0.00')
  // The balance is now 0.00, so a new withdrawal of the same amount couldn't be paid. The attempt
  // succeeds only because it counts as a repetition of the one without a response.
  await tap('立即提现')
  await enterPassword()
  expect(screenText()).toContain('申请成功')
  expect(rows('children_withdrawals').filter(({ source }) => source === 2)).toHaveLength(1)
})
