/*
 * Tests what a new phone number changes in the mini-apps that show it: résumés, addresses, visits,
 * a recruiter's view of a job seeker, masters and companies. Each test replaces `sendSms` to read
 * the codes, logs in seeded users, requests a code for a new number and binds it with `bindTel`.
 * The expectations then separate the places that follow the new number from those that keep
 * another one. The first test also covers refused changes.
 */
import { expect, test, vi } from 'vitest'
import { seededPerson } from '../seed/people'
import { sharePhone } from '../shared/person/phone-numbers'
import { personIdOf } from '../shared/request/people'
import { openBackends } from '../testing'
import * as phone from '../phone'
import { addresses } from '../vq/addresses'
import { companies } from '../vq/companies'
import { demandOrders } from '../vq/demand/order'
import { masters } from '../vq/masters'
import { cares } from '../zvra/care/record'

const { logIn } = openBackends()

test("a phone number and a password can only be changed with a code for the user's own number", async () => {
  const codes: string[] = []
  // No message is sent: the mock takes the first four digits in a row from the text as the code.
  vi.spyOn(phone, 'sendSms').mockImplementation((_, text) => void codes.push(/\d{4}/.exec(text)![0]))
  const { request } = await logIn(16)
  await request('vqapp/vitae/saveVitaeAdminInfo', { name: '林晓', phone: '13800000016' })
  const fresh = '13799999999'
  const taken = '13800000002'
  // `codes[0]` is now the code for `fresh` and `codes[1]` the one for `taken`.
  for (const tel of [fresh, taken]) await request(`lnqapi/sys/code/${tel}`)
  const bind = (tel: string, code: string) => request('lnqapi/user/bindTel', { tel, code })
  expect(await bind(fresh, '0000')).toMatchObject({ message: '验证码错误或已过期' })
  // The code is right for this number, so the refusal comes from the check for another owner.
  expect(await bind(taken, codes[1])).toMatchObject({ message: '该手机号已被其他账号绑定' })
  const reset = (tel: string) => request('lnqapi/sys/forgetPassword', { tel, code: codes[1], password: 'Secret-2027' })
  // A valid code doesn't help here, because the number isn't the one of the logged-in user.
  expect(await reset(taken)).toMatchObject({ message: '请使用当前账号绑定的手机号' })
  // The wrong attempt with this number above hasn't used up its code.
  expect(await bind(fresh, codes[0])).toMatchObject({ code: 200 })
  expect((await request('lnqapi/user/getMyInfo')).data.tel).toBe(fresh)
  // Employers call the number in the résumé.
  expect((await request('vqapp/vitae/getVitaeAdminInfo')).data.phone).toBe(fresh)
})

test('providers of coming visits get the new phone number of a customer, earlier ones do not', async () => {
  const codes: string[] = []
  vi.spyOn(phone, 'sendSms').mockImplementation((_, text) => void codes.push(/\d{4}/.exec(text)![0]))
  const { request } = await logIn(2)
  const { id: personId, phone: former } = seededPerson(2)
  const fresh = '13799999998'
  const numbers = () => [
    ...demandOrders.find({ personId }).map(({ state, phone }) => [state, phone]),
    ...cares.find({ personId, isVisit: true }).map(({ state, mobile }) => [state, mobile]),
  ]
  // Makes sure the seed has a coming and a former visit of both kinds, or the comparison below
  // would prove little.
  expect(numbers()).toEqual(
    expect.arrayContaining([
      ['open', former],
      ['rated', former],
      ['waiting', former],
      ['ended', former],
    ]),
  )
  await request(`lnqapi/sys/code/${fresh}`)
  await request('lnqapi/user/bindTel', { tel: fresh, code: codes[0] })
  expect(addresses.first({ personId })!.phone).toBe(fresh)
  // Providers of former visits don't get the new number.
  expect(new Set(numbers().map(String))).toEqual(
    new Set([`open,${fresh}`, `rated,${former}`, `waiting,${fresh}`, `ended,${former}`]),
  )
})

test('recruiters of a blocked company do not get the new phone number of a job seeker', async () => {
  const codes: string[] = []
  vi.spyOn(phone, 'sendSms').mockImplementation((_, text) => void codes.push(/\d{4}/.exec(text)![0]))
  const [seeker, blocked, other] = [await logIn(20), await logIn(3), await logIn(1)]
  const numberFor = async ({ request }: typeof blocked) =>
    (await request('vqapp/member/searchByMid', { mId: seeker.map.vqappUserId })).phone
  const numbers = async () => [await numberFor(blocked), await numberFor(other)]
  for (const { map } of [blocked, other]) sharePhone(seededPerson(20).id, personIdOf(map.vqappUserId), '13800000020')
  // Both recruiters start with the same number, so the later difference comes from the block.
  expect(await numbers()).toEqual(['13800000020', '13800000020'])
  const { data: list } = await seeker.request('vqapp/vitae/searchCompanyList', { companyStr: '禾木' })
  await seeker.request('vqapp/vitae/addDullCompanys', { list })
  const tel = '13799999997'
  await seeker.request(`lnqapi/sys/code/${tel}`)
  await seeker.request('lnqapi/user/bindTel', { tel, code: codes[0] })
  // The blocked recruiter keeps seeing the number that was shared before, not an empty one.
  expect(await numbers()).toEqual(['13800000020', tel])
})

test('customers call the new phone number of masters and companies, unless a profile has another one', async () => {
  const codes: string[] = []
  vi.spyOn(phone, 'sendSms').mockImplementation((_, text) => void codes.push(/\d{4}/.exec(text)![0]))
  const { request } = await logIn(1)
  const { id: personId } = seededPerson(1)
  // The first company gets a number of its own below and is therefore left out of `numbers`.
  const [first, ...others] = companies.find({ personId })
  const numbers = () => [
    ...masters.find({ personId }).map(({ phone }) => phone),
    ...others.map(({ id }) => companies.get(id)!.contactsPhone),
  ]
  expect(new Set(numbers())).toEqual(new Set(['13800000001']))
  // Set before the binding, so that the company's number already differs from the user's when the
  // change runs.
  companies.change(first.id, { contactsPhone: '13712345678' })
  const tel = '13799999996'
  await request(`lnqapi/sys/code/${tel}`)
  await request('lnqapi/user/bindTel', { tel, code: codes[0] })
  expect(new Set(numbers())).toEqual(new Set([tel]))
  expect(companies.get(first.id)!.contactsPhone).toBe('13712345678')
})
