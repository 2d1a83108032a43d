/*
 * Tests how a form's draft is stored, restored and deleted, using a small page with
 * `recordFormMixin`. `openForm` mounts a new app each time, so what a second form shows must come
 * from storage. `hide` calls the page's hide listeners, which store a waiting draft at once
 * instead of after the interval. The clock is fake, so that delays and the age of a draft can be
 * set.
 */
import { createPinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, defineComponent, nextTick } from 'vue'
import { installMembers } from '@/common/members'
import { confirm } from '@/platform/dialogs'
import { storage } from '@/platform/storage'
import { recordFormMixin } from './recordFormMixin'

// Without an implementation, `confirm` returns `undefined`, which counts as no answer.
vi.mock('@/platform/dialogs')
const DAY = 24 * 60 * 60 * 1000
const saveRecord = vi.fn(async () => ({ code: 0, msg: '' }))

/** Opens the form in a new app, as after a restart. */
async function openForm({ asks = false, nameFromPage = '' } = {}) {
  const hidden: (() => void)[] = []
  const Page = defineComponent({
    mixins: [recordFormMixin],
    data: () => ({
      form: { name: '', idNumber: '' },
      formRows: [{ field: 'idNumber' as const, label: '身份证号', secret: true }],
      formRules: {},
      formSaved: () => {},
      formDraft: { key: 'master_draft', question: asks ? '是否继续编辑？' : undefined },
    }),
    created() {
      if (nameFromPage) this.updateForm({ name: nameFromPage })
    },
    methods: { saveRecord },
    render: () => '',
  })
  const app = createApp(Page)
  app.use(createPinia())
  installMembers(app)
  const hears = {
    id: 1,
    route: '/pages/form',
    query: {},
    onHide: (listener: () => void) => hidden.push(listener),
    onShow() {},
    onEnd() {},
    onBack() {},
  }
  app.provide('page', hears)
  const page = app.mount(document.createElement('div')) as InstanceType<typeof Page>
  // Lets the promises started on opening settle, so that a draft is already restored when the page
  // is returned.
  await vi.advanceTimersByTimeAsync(0)
  async function hide() {
    // Watchers of the form run on the next tick. Hiding earlier could miss the latest change, as
    // `flush` stores nothing without a waiting timer.
    await nextTick()
    hidden.forEach((listener) => listener())
  }
  return { page, hide }
}
const logIn = (vqUserId: string) => storage.set('userid', { vqUserId })

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  logIn('5')
})

test('a draft is restored without private files, and only for its author', async () => {
  const { page, hide } = await openForm()
  Object.assign(page.form, { name: '周', idNumber: '110101199003070011' })
  page.form.name = '周师傅'
  await hide()
  expect(JSON.stringify(localStorage)).not.toContain('110101199003070011')
  expect((await openForm()).page.form).toEqual({ name: '周师傅', idNumber: '' })
  // Another user's draft is ignored but not deleted, so its author still finds it below.
  logIn('6')
  expect((await openForm()).page.form.name).toBe('')
  logIn('5')
  expect((await openForm()).page.form.name).toBe('周师傅')
})

test('a draft without an author could be another user’s, so it is removed without a question', async () => {
  const draft = { data: { name: '周师傅' }, savedAt: Date.now() }
  localStorage.setItem('master_draft', JSON.stringify(draft))
  vi.mocked(confirm).mockClear()
  expect((await openForm({ asks: true })).page.form.name).toBe('')
  expect(confirm).not.toHaveBeenCalled()
  expect(localStorage.getItem('master_draft')).toBeNull()
})

test("a guest's draft is kept after the login, and drafts are kept after a session expires", async () => {
  storage.remove('userid')
  const guest = await openForm()
  guest.page.form.name = '周师傅'
  await guest.hide()
  logIn('5')
  const member = await openForm()
  expect(member.page.form.name).toBe('周师傅')
  // The form is still open when the session ends. Its draft store remembered user 5 on creation,
  // so the draft is stored under that author and not as a guest's.
  storage.remove('userid')
  member.page.form.name = '周师傅2'
  await member.hide()
  logIn('5')
  expect((await openForm()).page.form.name).toBe('周师傅2')
})

test('after sending, nothing is stored until a field changes', async () => {
  const { page, hide } = await openForm()
  page.form.name = '周师傅'
  await page.submitForm()
  // Longer than the 800 ms after which a waiting draft would be stored.
  await vi.advanceTimersByTimeAsync(5000)
  await hide()
  expect((await openForm()).page.form.name).toBe('')
  // Typed into the page that has already sent its form, so a later change starts a new draft.
  page.form.name = '周师傅2'
  await hide()
  expect((await openForm()).page.form.name).toBe('周师傅2')
})

test('a field that the page sets before the record has loaded keeps its value, and is no draft', async () => {
  // `updateForm` also writes to `formBase`, so the name doesn't count as the user's change and the
  // draft has nothing to store.
  const { page, hide } = await openForm({ nameFromPage: '周师傅' })
  expect(page.form.name).toBe('周师傅')
  await hide()
  expect((await openForm()).page.form.name).toBe('')
})

test('a form that has opened another page sends nothing more', async () => {
  const { page } = await openForm()
  saveRecord.mockClear()
  await page.submitForm()
  await page.submitForm()
  expect(saveRecord).toHaveBeenCalledOnce()
})

test('a refused draft is deleted, and so is one that is a week old', async () => {
  const write = async () => {
    const { page, hide } = await openForm()
    page.form.name = '周师傅'
    await hide()
  }
  await write()
  // The order matters: accepting and leaving the question unanswered both keep the stored draft
  // for the next opening, while refusing deletes it. The last opening asks nothing and shows that
  // it is gone.
  vi.mocked(confirm).mockResolvedValueOnce(true)
  expect((await openForm({ asks: true })).page.form.name).toBe('周师傅')
  vi.mocked(confirm).mockResolvedValueOnce(undefined)
  expect((await openForm({ asks: true })).page.form.name).toBe('周师傅')
  vi.mocked(confirm).mockResolvedValueOnce(false)
  expect((await openForm({ asks: true })).page.form.name).toBe('')
  expect((await openForm()).page.form.name).toBe('')

  await write()
  vi.mocked(confirm).mockClear()
  // A draft is valid for up to exactly seven days, so the extra minute puts it past the limit. It
  // is then removed before any question is asked.
  vi.setSystemTime(Date.now() + 7 * DAY + 60_000)
  expect((await openForm({ asks: true })).page.form.name).toBe('')
  expect(confirm).not.toHaveBeenCalled()
})
