/*
 * Simulates two phones that take turns in editing one record held in `stored`, which plays the
 * backend. Each turn loads the phone's own `localStorage`, types, saves or restarts, and then
 * keeps the storage for its next turn. Every typed text is unique, so comparing sets of texts
 * shows what was lost, doubled or overwritten. All choices come from a seeded generator, which
 * makes a failing walk repeatable.
 */
import { createPinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { createApp, defineComponent } from 'vue'
import { installMembers } from '@/common/members'
import { confirm } from '@/platform/dialogs'
import type { FormRow } from './rows'
import { recordFormMixin } from './recordFormMixin'

// Vitest moves these calls above the imports, so the mixin gets the replaced modules too. Each
// turn gives `confirm` its answers.
vi.mock('@/platform/dialogs')
vi.mock('./leave')

interface Person {
  id?: number
  name: string
  life: string
}
const empty = { title: '', text: '', region: '', code: '', people: [] as Person[] }
type Form = typeof empty
const people: FormRow<Person>[] = [
  { field: 'name', label: '姓名' },
  { field: 'life', label: '简介' },
]
const formRows: FormRow<Form>[] = [
  { field: 'title', label: '标题' },
  { field: 'text', label: '正文' },
  { field: 'region', label: '地区', codes: ['code'] },
  { field: 'people', label: '', itemRows: people },
]

/** Returns the texts in a record, such as "name12". Each of them is typed only once. */
const textsIn = (value: unknown) => new Set(JSON.stringify(value).match(/[a-z]+\d+/g))
/**
 * The product stays below 2^53, so no digits are lost, and the result is below 1, so `oneOf` never
 * reads past the end of a list. With seed 1 the first state is 48282, which gives about 0.48 and
 * picks the first of two phones.
 */
const random = (seed: number) => () => {
  seed = (seed * 48271 + 11) % 2147483647
  return (seed % 100_003) / 100_003
}

/** Two phones edit the same record, with lost responses, restarts and conflicts. */
async function walk(seed: number) {
  const next = random(seed)
  const oneOf = <T>(all: T[]) => all[Math.floor(next() * all.length)]
  let stored: Form = structuredClone(empty)
  let count = seed * 1000
  /** Errors to report after each step. Thrown in `saveRecord`, they would look like failed requests. */
  const faults: unknown[] = []
  // Texts and the ids of stored people share one counter, so no number is used twice. Seed 1
  // begins with 1001.
  const fresh = (kind: string) => kind + ++count

  function openPhone() {
    // Both phones share the test's single `localStorage`, so each keeps its entries here between
    // its turns. The same `userid` makes them phones of one user.
    let memory: [string, string][] = [['userid', '{"vqUserId":"5"}']]
    const seenTexts = new Set<string>()
    let connection = 'good'
    let comeBack = () => {}
    const Page = defineComponent({
      mixins: [recordFormMixin],
      // With a `formSaved` of its own the page isn't left after saving, and the walk can go on
      // with the same form.
      data: () => ({ form: structuredClone(empty), formRows, formRules: {}, formSaved: () => {} }),
      methods: {
        // A copy, as typing into the form would otherwise change the backend's record as well.
        readRecord: async () => structuredClone(stored),
        async saveRecord() {
          if (connection === 'dead') throw { errMsg: 'request:fail' }
          const before = textsIn(stored)
          // `structuredClone` would throw on Vue's reactive proxy, so the copy is made through
          // JSON.
          const { people, ...texts } = JSON.parse(JSON.stringify(this.form)) as Form
          // Backends rewrite some texts.
          const region = texts.region.replace('-', '')
          stored = { ...texts, region, people: people.map((one) => ({ ...one, id: one.id ?? ++count })) }
          const after = textsIn(stored)
          // Replacing a text of the other phone is allowed once this phone has shown it, in the
          // form or in a question. Otherwise it was overwritten unread.
          faults.push(...[...before].filter((text) => !after.has(text) && !seenTexts.has(text)))
          const names = stored.people.map(({ name }) => name)
          // Each added person gets a fresh name, so a name that stands twice means that one person
          // was stored twice.
          faults.push(...names.filter((name, index) => names.indexOf(name) !== index))
          // Here the record is stored already, unlike with a dead connection: the form sees the
          // same error in both cases.
          if (connection === 'lost') throw { errMsg: 'request:fail' }
          return { code: 0 }
        },
      },
      render: () => '',
    })
    const start = async () => {
      const app = createApp(Page)
      app.use(createPinia())
      installMembers(app)
      const ignore = () => undefined
      const onShow = (listener: () => void) => (comeBack = listener)
      const listeners = { onHide: ignore, onShow, onBack: ignore, onEnd: ignore }
      app.provide('page', { id: 1, route: '/form', query: {}, ...listeners })
      const page = app.mount(document.createElement('div')) as InstanceType<typeof Page>
      await vi.advanceTimersByTimeAsync(0)
      return { app, page }
    }
    let running: Awaited<ReturnType<typeof start>> | undefined
    const noteTexts = () => textsIn(running!.page.form).forEach((text) => seenTexts.add(text))

    const steps = {
      type() {
        const { form } = running!.page
        // With an empty list, the change of a life does nothing and `splice` removes nothing. The
        // region and its code change together, for example to `province1001-city1002` and `1002`.
        const change = oneOf<() => unknown>([
          () => (form.title = fresh('title')),
          () => (form.text = fresh('text')),
          () => Object.assign(form, { region: `${fresh('province')}-${fresh('city')}`, code: String(count) }),
          () => form.people.push({ name: fresh('name'), life: fresh('life') }),
          () => form.people.length && (oneOf(form.people).life = fresh('life')),
          () => form.people.splice(Math.floor(next() * form.people.length), 1),
        ])
        change()
      },
      async save() {
        connection = oneOf(['good', 'good', 'lost', 'dead'])
        const isSaved = await running!.page.submitForm()
        noteTexts()
        if (isSaved) expect(textsIn(stored), 'lost').toEqual(textsIn(running!.page.form))
        comeBack()
      },
      async restart() {
        const { page, app } = running!
        // Read before unmounting: the new app knows nothing but `localStorage`, and these texts
        // must come back from there.
        const typed = textsIn(page.changedFields().map((field) => page.form[field as keyof Form]))
        app.unmount()
        running = await start()
        const restoredTexts = textsIn(running.page.form)
        expect(
          [...typed].filter((text) => !restoredTexts.has(text)),
          'lost in a restart',
        ).toEqual([])
      },
    }
    return async () => {
      localStorage.clear()
      memory.forEach(([key, value]) => localStorage.setItem(key, value))
      // Set anew in each turn, because both phones share the mock but not `seenTexts`. A draft is
      // always restored, as a refusal would rightly lose texts; other questions are answered at
      // random.
      vi.mocked(confirm).mockImplementation(async ({ title, text }) => {
        textsIn(text).forEach((one) => seenTexts.add(one))
        noteTexts()
        return title === '恢复未完成的填写' || next() < 0.5
      })
      running ??= await start()
      noteTexts()
      await steps[oneOf(['type', 'type', 'type', 'save', 'save', 'restart'] as const)]()
      // Longer than the 800 ms pause after which `formDraftMixin` stores the latest change.
      await vi.advanceTimersByTimeAsync(1000)
      expect(faults, 'overwritten unread or doubled').toEqual([])
      noteTexts()
      memory = Object.entries(localStorage)
    }
  }
  const phones = [openPhone(), openPhone()]
  for (let step = 0; step < 60; step++) await oneOf(phones)()
}

test('random changes on two phones are never lost, doubled or overwritten unread', async () => {
  vi.useFakeTimers()
  const first = Number(process.env.SEED ?? 1)
  // Runs the seeds 1 to 40 by default. With SEED=17 and WALKS=1, only walk 17 is repeated.
  for (let seed = first; seed < first + Number(process.env.WALKS ?? 40); seed++)
    await walk(seed).catch((error) => {
      error.message += ` (SEED=${seed} WALKS=1)`
      throw error
    })
})
