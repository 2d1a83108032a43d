/*
 * Tests conversations between users who act in roles such as job seeker, employer or master: who
 * may write to whom, what an exchange reveals, and what lists, unread counts and push messages
 * show. Many tests get two sockets on one session from `talkOf`, send through them and compare the
 * last frame; others create sessions and sockets themselves to control a single step. Between
 * steps the stores are often changed directly, to check that answers follow the present data. The
 * hooks open the backends before each test and close them after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { seededPerson } from '../seed/people'
import { addPaper } from '../shared/request/papers'
import { addPerson, people } from '../shared/request/people'
import { openBackends } from '../testing'
import { servicesTalk, UNSUITABLE } from './chat'
import { companies, ENTERPRISE, HOUSEKEEPING, REPAIR } from './companies'
import { masters } from './masters'
import { positionCategoryNamed } from './position-categories'
import { positions, RECRUITING } from './positions'
import { recruitingDays } from './resume-privacy'
import { resumeOf, resumes } from './resumes'

let backends: ReturnType<typeof openBackends>
// `void` keeps the hook from returning the backends, as Vitest gives a meaning to what a hook
// returns.
beforeEach(() => void (backends = openBackends()))
afterEach(() => backends.app.close())

/**
 * These are the role codes sent as `fromType` and `toType`. Seeded people are numbered too, so in
 * `[3, EMPLOYER]` the first 3 is the person and the role happens to be 3 as well.
 */
const [SEEKER, EMPLOYER, MASTER] = [5, 3, 4]

/** Starts a conversation between two users, each with an open socket. */
async function talkOf([first, myType]: [number, number], [second, yourType]: [number, number], operationId = '7') {
  const [caller, peer] = [await backends.logIn(first), await backends.logIn(second)]
  const ids = [caller.map.vqappUserId, peer.map.vqappUserId]
  const participants = { fromType: myType, toType: yourType, toMemberId: ids[1], operationId }
  // The caller alone asks for the session. Both sockets then use its id, each with the user's own
  // id and token.
  const { sessionId } = (await caller.request('vqapp/chat/getSession', participants)).data
  const open = (me: typeof caller, id: string) => {
    const socket = backends.open(`vaxi-api/vqapp/websocket/chatLog/${id}/${sessionId}`, me.token)
    return {
      ...socket,
      // Reads the frames at the time of the call. The first frame after opening is the stored log,
      // an array, so this returns a single message only once something has been sent.
      last: () => socket.frames.at(-1),
      // In these tests flag 2 exchanges WeChat ids, 3 concerns the attached résumé and 4 marks the
      // other user as unsuitable. `isAgree: 0` leaves a request open until somebody answers with
      // its id and `isAgree: 1`.
      offer: (flag: number) => socket.send({ flag, title: '', content: '', isAgree: 0 }),
      info: async () => (await me.request('vqapp/chat/getChatOperationInfo', { sessionId })).data,
    }
  }
  return { caller: open(caller, ids[0]), peer: open(peer, ids[1]), reconnect: () => open(caller, ids[0]) }
}

test('once a phone has connected again, its earlier connection sends nothing more', async () => {
  const { caller, peer, reconnect } = await talkOf([2, SEEKER], [3, EMPLOYER])
  caller.send({ content: '在吗' })
  const later = reconnect()
  // Sent through the replaced socket, so it must not be stored. The log below has three 您好, two
  // from the new socket and one from the peer; a fourth would mean that this one got through.
  caller.send({ content: '您好' })
  expect(caller.isClosed()).toBe(true)
  for (const socket of [later, later, peer]) socket.send({ content: '您好' })
  // A further connection gets the stored log as its first frame, which shows what was kept rather
  // than what was delivered.
  expect(reconnect().frames[0].map(({ content }: { content: string }) => content)).toEqual([
    '在吗',
    '您好',
    '您好',
    '您好',
  ])
})

test('a requested attachment reaches the employer only when the job seeker agrees', async () => {
  const { caller: seeker, peer: employer } = await talkOf([2, SEEKER], [3, EMPLOYER])
  employer.offer(3)
  const { id, content } = seeker.last()
  // The job seeker sees which file would be sent, while the employer's copy of the same request
  // has an empty content.
  expect([content, employer.last().content]).toEqual(['/seed/resumes/02.pdf', ''])
  // Asking already sets the employer's mark. The job seeker's stays 0 until the agreement further
  // down.
  expect([await employer.info(), await seeker.info()]).toMatchObject([{ flag11: 1 }, { flag1: 0 }])

  // The file disappears between the request and the answer. Agreeing then fails with a hint to the
  // job seeker, but the request stays open, so the same id is accepted later.
  resumes.change(resumeOf(seededPerson(2).id)!.id, { annexVitae: '' })
  seeker.send({ id, isAgree: 1 })
  expect(seeker.last()).toMatchObject({ flag: '请先完善个人简历' })
  seeker.offer(3)
  expect(seeker.last()).toEqual({ flag: '请先完善个人简历' })

  // The employer must get this file and not the one that was attached when the request was made.
  resumes.change(resumeOf(seededPerson(2).id)!.id, { annexVitae: '/uploads/new.pdf' })
  seeker.send({ id, isAgree: 1 })
  expect(employer.last()).toMatchObject({ id, isAgree: 1, title: '苏婉清', content: '/uploads/new.pdf' })
  expect([await employer.info(), await seeker.info()]).toMatchObject([{ flag11: 1 }, { flag1: 1 }])
})

test('the employer gets the present résumé, and can get a new one later', async () => {
  const { caller: seeker, peer: employer } = await talkOf([2, SEEKER], [3, EMPLOYER])
  const attach = (annexVitae: string) => resumes.change(resumeOf(seededPerson(2).id)!.id, { annexVitae })
  seeker.offer(3)
  const { id } = employer.last()
  // Now the employer is the one who agrees, so the refusal goes to the employer. It doesn't use up
  // the offer: the same id works once a file is attached again.
  attach('')
  employer.send({ id, isAgree: 1 })
  expect(employer.last()).toEqual({ flag: '对方已删除附件简历' })
  attach('/uploads/new.pdf')
  employer.send({ id, isAgree: 1 })
  expect(employer.last()).toMatchObject({ id, isAgree: 1, content: '/uploads/new.pdf' })
  const marks = async () => [(await seeker.info()).flag1, (await employer.info()).flag11]
  expect(await marks()).toEqual([1, 1])
  // Replacing the file after the exchange resets both marks, which is how a new exchange becomes
  // possible.
  attach('/uploads/newer.pdf')
  expect(await marks()).toEqual([0, 0])
})

test('a company that a job seeker has blocked gets neither earlier offers nor a new phone number', async () => {
  const { caller: seeker, peer: employer } = await talkOf([2, SEEKER], [3, EMPLOYER])
  // Collects the ids of two open offers, a résumé and a WeChat id, before the company is blocked.
  // The block has to apply to them as well.
  const offers = [3, 2].map((flag) => {
    seeker.offer(flag)
    return employer.last().id
  })
  const su = await backends.logIn(2)
  const { data: found } = await su.request('vqapp/vitae/searchCompanyList', { companyStr: '禾木' })
  // The search result is passed on whole as the list of companies to block.
  await su.request('vqapp/vitae/addDullCompanys', found)
  const resume = { id: resumeOf(seededPerson(2).id)!.id, phone: '13712345678' }
  expect(await su.request('vqapp/vitae/saveVitaeAdminInfo', resume)).toMatchObject({ code: 0 })
  // Writing normally makes a number visible. This message follows the change of number, yet the
  // employer must still see 13800000002 at the end and not the new one.
  seeker.send({ content: '请不要再联系我' })
  for (const id of offers) {
    employer.send({ id, isAgree: 1 })
    expect(employer.last()).toEqual({ flag: '对方已不再提供该信息' })
  }
  // After the block, new offers fail on the job seeker's side, with advice on how to lift it.
  for (const flag of [3, 2]) {
    seeker.offer(flag)
    expect(seeker.last()).toEqual({ flag: '您已屏蔽这家公司，请先在隐私设置中取消屏蔽' })
  }
  expect((await employer.info()).vitaePhone).toBe('13800000002')
})

test('agreeing to exchange WeChat ids never reveals a résumé', async () => {
  const { caller: seeker, peer: employer } = await talkOf([2, SEEKER], [3, EMPLOYER])
  // The flag is sent as text here but is the number 2 in the frame expected below.
  employer.send({ flag: '2', title: '', content: '', isAgree: 0 })
  seeker.send({ id: seeker.last().id, isAgree: 1 })
  // Recruiters share the WeChat id of their company.
  expect(employer.last()).toMatchObject({ flag: 2, isAgree: 1, title: 'wanqing_design', content: 'hr000003' })

  // A corrected id can be exchanged again.
  const marks = async () => [(await seeker.info()).flag2, (await employer.info()).flag22]
  expect(await marks()).toEqual([1, 1])
  // The marks belong to the id that was exchanged, so a different one sets both back to 0.
  resumes.change(resumeOf(seededPerson(2).id)!.id, { wxCode: 'wanqing_new' })
  expect(await marks()).toEqual([0, 0])
})

test('WeChat ids can be exchanged once both users have entered one', async () => {
  const { caller: seeker, peer: employer } = await talkOf([2, SEEKER], [3, EMPLOYER])
  const { id: company, wxCode } = companies.first({ personId: seededPerson(3).id, businessType: ENTERPRISE })!
  // Without a WeChat id the company can neither ask for an exchange nor agree to one. Both
  // attempts get the same hint, and the job seeker's request stays open.
  companies.change(company, { wxCode: '' })
  employer.offer(2)
  expect(employer.last()).toEqual({ flag: '请先在管理中心的企业信息中填写微信号' })
  seeker.offer(2)
  const { id } = employer.last()
  employer.send({ id, isAgree: 1 })
  expect(employer.last()).toEqual({ flag: '请先在管理中心的企业信息中填写微信号' })

  const marks = async () => [(await seeker.info()).flag2, (await employer.info()).flag22]
  const resume = resumeOf(seededPerson(2).id)!
  companies.change(company, { wxCode })
  // The job seeker removes the id after asking, so nobody gets one and both can ask again.
  resumes.change(resume.id, { wxCode: '' })
  employer.send({ id, isAgree: 1 })
  // Agreeing succeeds but hands over an empty content, and neither mark is set. That leaves both
  // free to start again.
  expect([employer.last(), await marks()]).toMatchObject([{ isAgree: 1, content: '' }, [0, 0]])
  seeker.offer(2)
  expect(seeker.last()).toEqual({ flag: '请先在我的简历中填写微信号' })

  // Relies on `resume`, which was read before the id was removed, still holding the old value.
  resumes.change(resume.id, { wxCode: resume.wxCode })
  seeker.offer(2)
  employer.send({ id: employer.last().id, isAgree: 1 })
  // The title has the id of the user who agreed, here the company's, and the content that of the
  // user who asked. In the test above the employer asked, so the two are the other way round.
  expect([employer.last(), await marks()]).toMatchObject([{ title: wxCode, content: resume.wxCode }, [1, 1]])
})

test('recruiters see the shortened name of a job seeker who hides it, others the full name', async () => {
  const [su, recruiter, neighbour] = [await backends.logIn(2), await backends.logIn(3), await backends.logIn(4)]
  await su.request('vqapp/vitae/setPrivacyHome', { isShowName: false })
  const params = { mId: su.map.vqappUserId, positionId: '' }
  const nameFor = async (viewer: typeof su) => (await viewer.request('vqapp/member/searchByMid', params)).nickname
  // Person 3 recruits for a company and gets the short form. Person 4 doesn't, and still gets the
  // full name.
  expect([await nameFor(recruiter), await nameFor(neighbour)]).toEqual(['苏女士', '苏婉清'])
  const { caller: seeker } = await talkOf([2, SEEKER], [3, EMPLOYER])
  // The client itself sends the full name as the title. The server must replace it, or the setting
  // could be bypassed by the sender's own phone.
  seeker.send({ flag: 3, title: '苏婉清', content: '', isAgree: 0 })
  expect(seeker.last().title).toBe('苏女士')
  // The path ends with the viewer's role and then the other side's, here employer and job seeker.
  const list = backends.open(`vaxi-api/vqapp/websocket/chatList/${recruiter.map.vqappUserId}/3/5`, recruiter.token)
  // Searches the whole serialized list, so the name is noticed in whichever field it appears.
  expect(JSON.stringify(list.frames)).not.toContain('苏婉清')
})

test('recruiters only see the name and résumé of job seekers for whom they have paid or who wrote to them', async () => {
  const [su, recruiter] = [await backends.logIn(2), await backends.logIn(1)]
  // Gives the account a different name from the résumé, so that the nickname shows which of the
  // two a recruiter gets.
  people.change(seededPerson(2).id, { nickname: '新用户' })
  const params = { mId: su.map.vqappUserId, positionId: '' }
  const { caller: seeker, peer: employer } = await talkOf([2, SEEKER], [1, EMPLOYER])
  const seen = async () => {
    const { nickname } = await recruiter.request('vqapp/member/searchByMid', params)
    return [nickname, (await employer.info()).vitaeId]
  }
  const { id } = resumeOf(seededPerson(2).id)!
  expect(await seen()).toEqual(['新用户', undefined])
  // Knowing the id of a résumé isn't enough to read it directly.
  expect(await recruiter.request('vqapp/vitae/getVitaeInfo', { vitaeId: id })).toMatchObject({ code: 500 })
  const { id: postId } = positionCategoryNamed('视觉设计师')
  // The paid time ended a millisecond ago, and the recruiter must still see the job seeker.
  recruitingDays.add({ personId: seededPerson(1).id, postId, until: Date.now() - 1 })
  expect(await seen()).toEqual(['苏婉清', id])
  // Making the résumé private takes back what the payment gave.
  await su.request('vqapp/vitae/setPrivacyHome', { isPrivate: true })
  expect(await seen()).toEqual(['新用户', undefined])
  // Offering the résumé to this employer reveals name and résumé again, although the private
  // setting is still on.
  seeker.send({ flag: 3, title: '', content: '', isAgree: 0 })
  expect(seeker.last().title).toBe('苏婉清')
  expect(await seen()).toEqual(['苏婉清', id])
})

test('a conversation shows that its position was closed or deleted', async () => {
  // The conversation is about this position, as its id is passed to `talkOf` as the `operationId`.
  const { id } = positions.first({ personId: seededPerson(3).id, status: RECRUITING })!
  const { caller, peer } = await talkOf([2, SEEKER], [3, EMPLOYER], id)
  const remarks = async () => [(await caller.info()).userCpRemark, (await peer.info()).cpUserRemark]
  // `String` joins the two remarks, so one pattern checks both sides.
  expect(String(await remarks())).not.toMatch(/停止|删除/)
  positions.change(id, { status: 3 })
  expect(await remarks()).toEqual([expect.stringContaining('已停止招聘'), expect.stringContaining('已停止招聘')])
  // The session outlives the position it refers to, and both sides then get the same fixed remark.
  positions.remove({ id })
  expect(await remarks()).toEqual(['沟通的职位已删除', '沟通的职位已删除'])
})

test('a phone number becomes visible after its owner has written, also for companies', async () => {
  const { caller: seeker, peer: employer } = await talkOf([5, SEEKER], [3, EMPLOYER])
  const seen = async () => [(await employer.info()).vitaePhone, (await seeker.info()).userCompanyPhone]
  expect(await seen()).toEqual(['', ''])
  // Rejecting somebody isn't a reason to be called.
  for (const side of [seeker, employer]) side.offer(4)
  // An empty text, not a missing value, stands for a number that is still hidden.
  expect(await seen()).toEqual(['', ''])
  // Each side reveals only its own number: the employer now sees the job seeker's, but not the
  // reverse until the employer writes too.
  seeker.send({ content: '您好' })
  expect(await seen()).toEqual(['13800000005', ''])
  employer.send({ content: '您好' })
  expect(await seen()).toEqual(['13800000005', '13800000003'])
})

test("recruiters never see the account's phone number if the résumé has another one", async () => {
  const [owner, recruiter] = [await backends.logIn(1), await backends.logIn(3)]
  const { id } = resumeOf(seededPerson(1).id)!
  const save = (phone: string) => owner.request('vqapp/vitae/saveVitaeAdminInfo', { id, phone })
  const seen = async () => {
    const { phone } = await recruiter.request('vqapp/member/searchByMid', { mId: owner.map.vqappUserId })
    const list = backends.open(`vaxi-api/vqapp/websocket/chatList/${recruiter.map.vqappUserId}/0/0`, recruiter.token)
    // Checks the profile and the list of conversations together, since either could give away the
    // account's number.
    return [phone, JSON.stringify(list.frames).includes('13800000001')]
  }
  await save('13712345678')
  // The recruiter writes to the job seeker as a master's customer, to get the other number.
  const { caller: customer, peer: master } = await talkOf([3, SEEKER], [1, MASTER])
  customer.send({ content: '空调不制冷' })
  // The owner has now written, which in the test above is what makes a number visible. Even so,
  // only the one from the résumé may appear.
  master.send({ content: '您好' })
  expect(await seen()).toEqual(['13712345678', false])
  // A second change shows that the number is looked up for each request and not kept from the
  // first.
  await save('13712345679')
  expect(await seen()).toEqual(['13712345679', false])
})

test('nobody can read résumés in the name of another company', async () => {
  const [stranger, seeker] = [await backends.logIn(16), await backends.logIn(2)]
  // Person 16 claims the role of an employer without having a company.
  const participants = { fromType: EMPLOYER, toType: SEEKER, toMemberId: seeker.map.vqappUserId, operationId: '' }
  const refused = { code: 500, msg: '您还没有入驻该身份' }
  expect(await stranger.request('vqapp/chat/getSession', participants)).toMatchObject(refused)
  // Owners of a company can't write as recruiters until the company is approved.
  const own = { id: undefined, personId: seededPerson(16).id, verifyStatus: 0 as const }
  // `own` has to come last in the spread. It replaces the copied id, owner and approval; otherwise
  // the stranger would appear as the owner of an approved company or not at all.
  companies.add({ ...companies.first({ businessType: ENTERPRISE })!, ...own })
  expect(await stranger.request('vqapp/chat/getSession', participants)).toMatchObject(refused)
})

test('users can only write first to people who offer something', async () => {
  const getSession = async ([from, fromType]: [number, number], [to, toType]: [number, number]) => {
    const [caller, { map }] = [await backends.logIn(from), await backends.logIn(to)]
    const participants = { fromType, toType, toMemberId: map.vqappUserId, operationId: '' }
    return caller.request('vqapp/chat/getSession', participants)
  }
  const refused = { msg: '对方目前不接受新的联系' }
  const [stranger, mother] = [16, 12]
  // Maps each role to a person who offers something in it. Object keys are text, so the loop turns
  // the role back into a number.
  const offering = { [HOUSEKEEPING]: 5, [REPAIR]: 6, [EMPLOYER]: 3, [MASTER]: 4 }
  for (const [role, user] of Object.entries(offering))
    expect(await getSession([stranger, SEEKER], [user, Number(role)])).toMatchObject({ code: 0 })
  // Person 12 offers nothing in any of these roles, so the role that a stranger names makes no
  // difference.
  for (const role of [SEEKER, MASTER, EMPLOYER])
    expect(await getSession([stranger, SEEKER], [mother, role])).toMatchObject(refused)

  expect(await getSession([1, EMPLOYER], [20, SEEKER])).toMatchObject(refused)
  const { id: postId } = positionCategoryNamed('前端工程师')
  // Paying for recruiting in this category lets the employer write first to person 20. The same
  // person acting as a master is still refused.
  recruitingDays.add({ personId: seededPerson(1).id, postId, until: Date.now() })
  expect(await getSession([1, EMPLOYER], [20, SEEKER])).toMatchObject({ code: 0 })
  expect(await getSession([1, MASTER], [20, SEEKER])).toMatchObject(refused)

  expect(await getSession([4, MASTER], [stranger, SEEKER])).toMatchObject(refused)
  const { caller: customer } = await talkOf([stranger, SEEKER], [4, MASTER])
  // The customer has opened the conversation but sent nothing, which doesn't yet allow the master
  // to write. The message on the next line does.
  expect(await getSession([4, MASTER], [stranger, SEEKER])).toMatchObject(refused)
  customer.send({ content: '师傅在吗？' })
  expect(await getSession([4, MASTER], [stranger, SEEKER])).toMatchObject({ code: 0 })
  // Writing to a master doesn't open a conversation with the same person as a job seeker.
  expect(await getSession([stranger, SEEKER], [4, SEEKER])).toMatchObject(refused)
})

test('a stranger can send nothing in an empty conversation that was opened earlier', async () => {
  const [stranger, { map }] = [await backends.logIn(16), await backends.logIn(12)]
  // Creates the session directly, because the request for one would already be refused for these
  // two people.
  const { sessionId } = servicesTalk.session(seededPerson(16), SEEKER, map.vqappUserId, SEEKER)
  const path = `vaxi-api/vqapp/websocket/chatLog/${stranger.map.vqappUserId}/${sessionId}`
  const { frames, send } = backends.open(path, stranger.token)
  send({ content: '您的快递到了' })
  // The first frame is the empty log and the second the refusal, so the text wasn't echoed as a
  // sent message.
  expect(frames).toEqual([[], { flag: '对方目前不接受新的联系' }])
})

test('a user who was marked as unsuitable is notified after each message until the other one writes again', async () => {
  const { caller, peer } = await talkOf([2, SEEKER], [4, MASTER])
  // Counts the notices among all frames of the caller. The log in the first frame is an array
  // without a flag and doesn't count.
  const notices = () => caller.frames.filter(({ flag }) => flag === '对方标记了不合适').length
  peer.offer(4)
  expect(notices()).toBe(1)
  caller.send({ content: '好的' })
  // The mark itself gave the first notice and this message the second. The message is delivered
  // all the same, as the next check shows.
  expect(notices()).toBe(2)
  expect(peer.last()).toMatchObject({ content: '好的' })
  peer.send({ content: '我改主意了，周四准时来' })
  caller.send({ content: '周四见' })
  // The count stays at 2 because the peer's own message has lifted the mark.
  expect(notices()).toBe(2)
})

test('once a recruiter is marked as unsuitable, neither the company nor its positions are recommended', async () => {
  // Sets up a colleague: person 7 gets a company entry with the same name and a copy of the
  // position. Leaving out the ids keeps the copies from taking those of the originals.
  const { id: _id, ...company } = companies.first({ personId: seededPerson(3).id })!
  const { id: companyId } = companies.add({ ...company, personId: seededPerson(7).id })
  const { id: _position, ...position } = positions.first({ personId: seededPerson(3).id })!
  positions.add({ ...position, personId: seededPerson(7).id, companyId })
  const seeker = await backends.logIn(2)
  const search = { fangshi: 3, pageNum: 1, pageSize: 100 }
  const recommended = async () => {
    const { data: found } = await seeker.request('vqapp/CompanyPosition/selectsuoyouzhiwei', search)
    const { data: employers } = await seeker.request('vqapp/home/companyRecommendations')
    const names = [
      found.map(({ gongsiName }: { gongsiName: string }) => gongsiName),
      employers.map(({ fullName }: { fullName: string }) => fullName),
    ]
    return names.map((list) => list.includes(company.fullName))
  }
  expect(await recommended()).toEqual([true, true])
  const { caller } = await talkOf([2, SEEKER], [3, EMPLOYER])
  caller.offer(4)
  // Only person 3 was marked, but the colleague's entries have the same company name, so finding
  // that name in either list would fail here.
  expect(await recommended()).toEqual([false, false])
})

test('each message of a customer replaces the push message, also after the phone has a new id', async () => {
  const { frames } = backends.open('phone/inbox', '')
  const [customer, master] = [await backends.logIn(12), await backends.logIn(4)]
  await master.request('vj/realTimeArea/add', { latitude: 31.3, longitude: 120.6, areaId: '320508', cid: 'test' })
  const participants = { fromType: SEEKER, toType: MASTER, toMemberId: master.map.vqappUserId, operationId: '7' }
  const { sessionId } = (await customer.request('vqapp/chat/getSession', participants)).data
  const socket = backends.open(
    `vaxi-api/vqapp/websocket/chatLog/${customer.map.vqappUserId}/${sessionId}`,
    customer.token,
  )
  for (const content of ['师傅在吗？', '水管漏了']) socket.send({ content })
  // Both roles are given from the master's point of view, so that the push message opens the right
  // conversation.
  const opens = { author: customer.map.vqappUserId, shenfen: MASTER, toshenfen: SEEKER, operationId: '7' }
  const [{ about }] = frames
  // Both messages have the same `about`, which marks the second as a replacement of the first. Its
  // title counts two messages, while its text is just the latest.
  expect(frames).toMatchObject([
    { title: '叶小满', text: '师傅在吗？', payload: { type: '2', flag1: MASTER, ...opens } },
    { title: '叶小满（2条新消息）', text: '水管漏了', about },
  ])

  // The phone registers again under another id, so the next message must go there.
  await master.request('vj/realTimeArea/add', { cid: 'new phone' })
  const newPhone = vi.fn()
  backends.app.connect('/phone/inbox', undefined, 'new phone', { send: newPhone, ping() {}, close() {} })
  socket.send({ content: '急' })
  // The new phone gets one message, and the count goes on to 3 although the first two went to the
  // earlier id. That one receives nothing more.
  expect(newPhone.mock.calls).toEqual([[expect.stringContaining('叶小满（3条新消息）')]])
  expect(frames).toHaveLength(2)
})

test('a job seeker hears of an invitation after having been marked as unsuitable', async () => {
  const { frames } = backends.open('phone/inbox', '')
  const { caller: employer, peer } = await talkOf([3, EMPLOYER], [2, SEEKER])
  // Closes the job seeker's socket, so the invitation can only be noticed through a push message.
  peer.close()
  employer.offer(UNSUITABLE)
  // Being marked as unsuitable is no reason for a push message.
  expect(frames).toEqual([])
  employer.send({ content: '您好，明天可以来面试吗？' })
  expect(frames).toMatchObject([{ text: '您好，明天可以来面试吗？' }])
})

test('messages stay unread until the phone has received them', async () => {
  const [seeker, employer] = [await backends.logIn(2), await backends.logIn(3)]
  const participants = { fromType: SEEKER, toType: EMPLOYER, toMemberId: employer.map.vqappUserId, operationId: '7' }
  const { sessionId } = (await seeker.request('vqapp/chat/getSession', participants)).data
  // Keeps the callbacks that confirm a ping, so the test decides when the phone has received
  // something.
  const pings: (() => void)[] = []
  const path = `/vaxi-api/vqapp/websocket/chatLog/${employer.map.vqappUserId}/${sessionId}`
  const peer = { send() {}, ping: (arrived: () => void) => void pings.push(arrived), close() {} }
  backends.app.connect(path, employer.token, 'tunnel', peer)
  const unread = () => servicesTalk.unread(seededPerson(3).id, EMPLOYER)
  // The seeded data may already contain unread messages, so the test compares with this count.
  const before = unread()
  servicesTalk.sendMessage(servicesTalk.participantIn(seededPerson(2), sessionId), { content: '在吗' })
  // The socket has been given the message, but without a confirmed ping it still counts as unread.
  expect(unread()).toBe(before + 1)
  pings.forEach((arrived) => arrived())
  expect(unread()).toBe(before)
})

test('a message is also a push message while a phone has the conversation open, perhaps without a connection', async () => {
  const { frames } = backends.open('phone/inbox', '')
  const [seeker, employer] = [await backends.logIn(2), await backends.logIn(3)]
  await employer.request('vj/realTimeArea/add', { cid: 'test' })
  const participants = { fromType: SEEKER, toType: EMPLOYER, toMemberId: employer.map.vqappUserId, operationId: '7' }
  const { sessionId } = (await seeker.request('vqapp/chat/getSession', participants)).data
  const path = `/vaxi-api/vqapp/websocket/chatLog/${employer.map.vqappUserId}/${sessionId}`
  // The `ping` passed in decides whether the phone answers. One that never calls `arrived` acts
  // like a phone that has lost its connection unnoticed.
  const openChat = (ping: (arrived: () => void) => void) =>
    backends.app.connect(path, employer.token, 'tunnel', { send() {}, ping, close() {} })!
  const write = (content: string) =>
    servicesTalk.sendMessage(servicesTalk.participantIn(seededPerson(2), sessionId), { content })
  // Of three connections, one answered and was closed, one never answered and was closed, and the
  // last stays open without answering. None of them may hold back the push message.
  openChat((arrived) => arrived()).closed()
  openChat(() => {}).closed()
  openChat(() => {})
  write('面试改到三点，可以吗')
  expect(frames).toMatchObject([{ kind: 'push', text: '面试改到三点，可以吗' }])
  // Once a connection answers, the phone has the message and the push message is withdrawn with a
  // frame of the kind `over`.
  openChat((arrived) => arrived())
  expect(frames.slice(1)).toMatchObject([{ kind: 'over' }])
})

test("an employer who was marked as unsuitable isn't recommended, but can be found by name", async () => {
  const { companyId } = positions.first({ postName: '客服专员' })!
  // The list should shrink by exactly this many positions, so it counts on person 3 being the one
  // who recruits for this company.
  const count = positions.count({ companyId, status: RECRUITING })
  const su = await backends.logIn(2)
  const found = async (sousuo = '') =>
    (await su.request('vqapp/CompanyPosition/selectsuoyouzhiwei', { sousuo, pageNum: 1, pageSize: 100 })).data.length
  const [all, named] = [await found(), await found('客服专员')]
  const { caller } = await talkOf([2, SEEKER], [3, EMPLOYER])
  caller.offer(4)
  // The mark removes the company's positions from the general list but leaves the search by name
  // unchanged.
  expect([await found(), await found('客服专员')]).toEqual([all - count, named])
})

test('a job seeker whom an employer has marked as unsuitable leaves its list of job seekers', async () => {
  const chen = await backends.logIn(3)
  const { postId } = positions.first({ postName: '前端工程师' })!
  const names = async () =>
    (await chen.request('vqapp/vitae/getVitaeList', { postId })).data.map(({ name }: { name: string }) => name)
  expect(await names()).toContain('罗一鸣')
  const { caller } = await talkOf([3, EMPLOYER], [20, SEEKER])
  caller.offer(4)
  // Compares the complete list, which also shows that the remaining job seeker isn't removed along
  // with the marked one.
  expect(await names()).toEqual(['邵俊杰'])
})

test('saved replies, reports and notices belong to one user', async () => {
  const [su, chen] = [await backends.logIn(2), await backends.logIn(3)]
  const list = async () => (await su.request('vqapp/usefulExpressions/get', { type: '8' })).data
  const [{ id }] = await list()
  // The outer spaces must be trimmed, while & and # have to survive the request.
  const change = { id, type: '8', content: ' A & B # C ' }
  expect(await chen.request('vqapp/usefulExpressions/saveUsefulExpressions', change)).not.toMatchObject({ code: 0 })
  // The answer isn't checked here. That the owner can still change and list the reply afterwards
  // shows that nothing was deleted.
  await chen.request('vqapp/usefulExpressions/delUsefulExpressions', { id })
  await su.request('vqapp/usefulExpressions/saveUsefulExpressions', change)
  expect((await list())[0]).toMatchObject({ id, content: 'A & B # C' })

  const report = { waiterId: '1797980962968333395', type: '2', dictValue: '1', describe: '乱收费' }
  const outcomes = [await su.request('vqapp/waiterCollection/addReport', report)]
  outcomes.push(await su.request('vqapp/waiterCollection/addReport', report))
  // The first report is accepted and an identical second one refused.
  expect(outcomes.map(({ code }) => code)).toEqual([0, 500])

  const dot = async () => (await su.request('vqapp/home/redHits')).data.myPageInform
  const notices = (await su.request('vqapp/message/searchByMid')).data
  const params = notices.map((notice: { id: string }) => notice.id)
  // Another user passes the right ids of the notices, yet the owner's dot must stay until the
  // owner marks them as read.
  await chen.request('vqapp/message/updateIssurTrue', { params })
  expect(await dot()).toBe(true)
  await su.request('vqapp/message/updateIssurTrue', { params })
  expect(await dot()).toBe(false)
})

test('the list of conversations loads in pages, newest first', async () => {
  const caller = await backends.logIn(2)
  // Every conversation gets a new person with a phone number of their own, so that each one adds a
  // row to the list.
  const seat = (company: number) =>
    servicesTalk.session(addPerson({ phone: `136${company}` }), EMPLOYER, caller.map.vqappUserId, SEEKER)
  // The loop can finish within one millisecond, so adding `talk` to the time gives the messages a
  // definite order.
  for (let talk = 0; talk < 130; talk++) servicesTalk.add(seat(talk), { content: `第${talk}次` }, Date.now() + talk)
  const list = backends.open(
    `vaxi-api/vqapp/websocket/chatList/${caller.map.vqappUserId}/${SEEKER}/${EMPLOYER}`,
    caller.token,
  )
  list.send({ older: 100 })
  const [newest, { older }] = list.frames
  // Of the talks 0 to 129, the first page holds 129 down to 30. With 100 rows skipped, the next
  // one starts at 29.
  expect([newest.length, newest[0].content, older[0].content]).toEqual([100, '第129次', '第29次'])
})

test('conversations stay readable after the other user has closed their account', async () => {
  const [closed, employer] = [await backends.logIn(16), await backends.logIn(3)]
  const [me, peer] = [employer.map.vqappUserId, closed.map.vqappUserId]
  const { sessionId } = servicesTalk.session(seededPerson(16), SEEKER, me, EMPLOYER, '7')
  // Prepares three unread entries before the account is closed: a text, an open request for a
  // WeChat id and a file.
  servicesTalk.sendMessage(servicesTalk.participantIn(seededPerson(16), sessionId), {
    content: '明天 10 点可以面试吗？',
  })
  const request = servicesTalk.sendMessage(servicesTalk.participantIn(seededPerson(16), sessionId), {
    flag: 2,
    isAgree: 0,
  })
  const attachment = `/uploads/papers/${'0'.repeat(32)}.pdf`
  // Records person 16 as the owner of the file, which ties it to the account that is closed below.
  addPaper(attachment, seededPerson(16))
  const title = '江一帆'
  servicesTalk.add(servicesTalk.participantIn(seededPerson(16), sessionId), { flag: 3, title, content: attachment })
  expect(await closed.request('vj/logout', { cancel: 1 })).toMatchObject({ code: 200 })

  const { frames } = backends.open(`vaxi-api/vqapp/websocket/chatList/${me}/${EMPLOYER}/${SEEKER}`, employer.token)
  const row = frames[0].find(({ targetMemberId }: { targetMemberId: string }) => targetMemberId === peer)
  // The row keeps its count of unread messages, but the name and the file are replaced by fixed
  // texts.
  expect(row).toMatchObject({ nickname: '已注销用户', notReadNum: 3, title: '[文件已删除]' })
  expect(await employer.request('vqapp/member/searchByMid', { mId: peer })).toMatchObject({ nickname: '已注销用户' })
  const params = { fromType: EMPLOYER, toType: SEEKER, toMemberId: peer, operationId: '7' }
  // Asking for a session again returns the existing one instead of refusing, so the history can
  // still be reached.
  expect((await employer.request('vqapp/chat/getSession', params)).data).toEqual({ sessionId })
  expect(await employer.request('vqapp/chat/getChatOperationInfo', { sessionId })).toMatchObject({ code: 0 })
  const log = backends.open(`vaxi-api/vqapp/websocket/chatLog/${me}/${sessionId}`, employer.token)
  // The entry for the file stays in the log with flag 0, so it is no longer an offer that could be
  // accepted.
  expect(log.frames[0]).toMatchObject([{ content: '明天 10 点可以面试吗？' }, { flag: 2 }, { flag: 0 }])
  log.send({ id: request.id, isAgree: 1 })
  // The open request can still be answered, but the content is empty because the account has no
  // WeChat id left to give.
  expect(log.frames.at(-1)).toMatchObject({ id: request.id, isAgree: 1, content: '' })
  log.send({ content: '可以' })
  expect(log.frames.at(-1)).toEqual({ flag: '对方已注销' })
})

test('the dot of the job search counts only messages from employers', async () => {
  const { map, request } = await backends.logIn(16)
  const { sessionId } = servicesTalk.session(seededPerson(4), MASTER, map.vqappUserId, SEEKER)
  servicesTalk.sendMessage(servicesTalk.participantIn(seededPerson(4), sessionId), { content: '什么时候方便？' })
  // The message came from a master, so it lights the general dot but not the one for the job
  // search.
  expect((await request('vqapp/home/redHits')).data).toMatchObject({ homePageMessage: true, searchJobChat: false })
})

test("an applicant's phone number is hidden until the application is approved", async () => {
  const applicants = [seededPerson(4).id, seededPerson(6).id]
  const { caller: toMaster } = await talkOf([2, SEEKER], [4, MASTER])
  // Opens a second conversation of the same customer, this time with a repair company and without
  // a position or service.
  const { caller: toCompany } = await talkOf([2, SEEKER], [6, REPAIR], '')
  const numbers = async () => [(await toMaster.info()).userWaiterPhone, (await toCompany.info()).userServicePhone]
  // Unlike employers, approved masters and repair companies show their number before they have
  // written anything.
  expect(await numbers()).toEqual(['13800000004', '13800000006'])
  masters.change(masters.first({ personId: applicants[0] })!.id, { approved: false })
  companies.change(companies.first({ personId: applicants[1], businessType: REPAIR })!.id, { verifyStatus: 0 })
  // After the approval is taken back the fields are missing altogether, in conversations that were
  // already open.
  expect(await numbers()).toEqual([undefined, undefined])
})
