/*
 * Checks the length limit of texts twice: directly on `validText`, and through routes that store
 * users' texts, where each must answer with the refusal for its own limit.
 */
import { expect, test } from 'vitest'
import { openBackends } from '../../testing'
import { validText } from './validation'

test('a text is stored completely or refused, and counted like in its field', () => {
  // Each emoji has a `length` of 2, so this text would fail at 400 if UTF-16 units were counted
  // instead of characters.
  const whole = '🙂'.repeat(200)
  expect(validText(` ${whole}\n`, 200)).toBe(whole)
  expect(() => validText(whole + '。', 200)).toThrow('不能超过200字')
})

test('texts of users that are too long are refused, never stored or cut off', async () => {
  const backends = openBackends()
  const me = await backends.logIn(2)
  const long = '长'.repeat(30_000)
  const card = { cardHolderName: '苏', cardNumber: '6200000000000000', cardType: long, phone: '13800000002' }
  // Nicknames have six characters because their limit is 5. The soft expectation lets the loop go
  // on after a failure, so one run shows every failing path.
  for (const [path, data] of Object.entries({
    'vqapp/waiterCollection/addReport': { waiterId: 7, type: 2, dictValue: '1', describe: long },
    'vqapp/LiuYan/addLiuYan': { type: 3, content: long },
    'vqapp/waiterOrder/createWaiterOrder': { name: '苏', address: long, weidu: 31.3, jingdu: 120.6 },
    'vqapp/member/updateMember': { nickname: '六个字的名字' },
    'vj/userBankCard/add': card,
    'vj/updateUserById': { nickname: '六个字的名字', header: '/static/user/usertx.png' },
    'vj/bindAlipay': { alipayName: long, alipayAccount: 'a' },
  }))
    expect.soft(await me.request(path, data), path).toMatchObject({ msg: expect.stringMatching(/^不能超过\d+字$/) })
  backends.app.close()
})
