import { computed, defineComponent, type ComputedRef } from 'vue'
import { failureOf, isRefusal, succeeded, tellFailure } from '@/common/answers'
import { textIn } from '@/common/formats'
import type { Rules } from '@/common/utils'
import { confirm, toast } from '@/platform/dialogs'
import { closePage, currentPage } from '@/platform/navigation'
import type { Body } from '@/utils/client'
import { sendOnce } from '@/utils/send-once'
import { textOf } from '../pick/options'
import { contentOf, type Fields } from './content'
import { formDraftMixin, type DraftOption } from './formDraftMixin'
import { join, type Part } from './join'
import { leaveSoon } from './leave'
import type { FormRow } from './rows'

export type { DraftOption }
/** Fields that upload: each finishes what is on its way and tells whether everything has arrived. */
export type FormUploads = Set<() => Promise<boolean>>
/** The blocks of rows that are drawn, each with the record that they write in. */
export type FormBlocks = Set<{ form: object; rows: FormRow<Fields>[] }>

/** What a page gives beside its `form`; the type check misses it where the page names the mixin. */
export interface FormPage<Form extends object = object, Ruled = keyof Form> {
  formRules: Rules<Form> & { [misspelt in Exclude<Ruled, keyof Form> & string]?: never }
  /**
   * The record as the backend has it now; nothing when there is none yet. Asked again before it is saved: others, or the
   * user on another phone, may have changed it meanwhile, and that is never overwritten unread.
   */
  readRecord?(): Promise<Partial<Form> | undefined>
  /** Fields with a list of records, of which two people may each change some. */
  formLists?: readonly (keyof Form)[]
  /** What a new record begins with, where that has to be asked for. */
  beginRecord?(): Promise<Partial<Form> | undefined>
  /**
   * Sends `this.form` and gives the backend's answer, or nothing when all went well and there is nothing to say. May
   * also throw `{ msg }` for what the rules can't tell.
   */
  saveRecord(): Promise<(Pick<Body, 'code'> & Partial<Body>) | void>
  /**
   * What is said at the end (else the backend's own words, if it has some), and how many pages lead back after how long,
   * or which one takes this one's place.
   */
  formEnd?: { text?: string; delay?: number; back?: number; next?: string }
  /** Where a saved form leads, when that is not back. */
  formSaved?(answer: Body): unknown
  /** Keeps what is typed until it is sent. Nothing for a record that the backend has already. */
  $draftOption?(): DraftOption<Form> | undefined
}

/** What a record doesn't have is null, or reads so; the form begins with its own value there. */
const filled = (record: object, opening: object): object =>
  Object.fromEntries(
    Object.entries(record).map(([field, value]) => {
      const own = opening[field as keyof object]
      return [field, value === 'null' ? (own ?? '') : (value ?? own ?? value)]
    }),
  )

/** What one choice fills in, as that of a region does, is one part. */
function partsOf(record: object, rows: FormRow<Fields>[], { formRules, formLists = [] }: FormPage<Fields>): Part[] {
  const drawn = rows.map(({ field, names = [], codes = [] }) => [field, ...names, ...codes])
  const others = Object.keys(record).filter((field) => !drawn.flat().includes(field))
  return [...drawn, ...others.map((field) => [field])].map((fields) => ({
    fields,
    needed: formRules[fields[0]]?.required,
    rows: formLists.includes(fields[0]),
  }))
}
/** How a person reads a field; of a picture, and of a choice whose list can't be had, there is only the name. */
async function wordsOf(field: string, record: Fields, rows: FormRow<Fields>[]): Promise<string> {
  const row = rows.find((row) => row.field === field)
  if (!row) return ''
  const { label, kind = 'text', options } = row
  const offered = typeof options === 'function' ? await options().catch(() => []) : options
  const isNamed = ['pictures', 'identity'].includes(kind) || offered?.length === 0
  const texts = [record[field]]
    .flat()
    .filter((value) => typeof value === 'string' || typeof value === 'number')
    .map((value) => (kind === 'html' ? textIn(String(value)) : textOf(offered ?? [], value)))
  return `${label} ${isNamed ? '' : texts.join('、')}`.trim()
}

const copyOf = (form: object): object => JSON.parse(JSON.stringify(form))

/** For what stands in the place of the fields. */
export interface Unread {
  why: boolean | string
  retry: () => void
}

/** Loads a record once, checks it in the order of the rules, saves it once, says so and goes back. */
export const recordFormMixin = defineComponent({
  mixins: [formDraftMixin],
  provide(): {
    formUploads: FormUploads
    formBlocks: FormBlocks
    unread: ComputedRef<Unread | undefined>
  } {
    return {
      formUploads: this.formUploads,
      formBlocks: this.formBlocks,
      unread: computed(() => (this.formUnread ? { why: this.formUnread, retry: () => this.readForm() } : undefined)),
    }
  },
  data: () => ({
    formBusy: false,
    /** Saved, and about to close or under the next page. */
    formLeft: false,
    /** The record, and what its page adds by itself, before the user changes anything. */
    formStored: '',
    formBegun: false,
    /** Its fields before there is a record, and as it was sent since it was read. */
    formOpening: {} as object,
    formSent: [] as object[],
    /** Why the record could not be read, as `load-state` takes it: empty fields would look like an empty record. */
    formUnread: false as boolean | string,
    formUploads: new Set() as FormUploads,
    formBlocks: new Set() as FormBlocks,
  }),
  created() {
    this.formOpening = copyOf(this.form)
    this.page.onShow(() => {
      if (this.formLeft) this.formBusy = this.formLeft = false
    })
    this.page.onBack(this.holdChanges)
    void this.readForm(true)
    for (const touch of ['pointerdown', 'keydown']) document.addEventListener(touch, this.beginForm, true)
  },
  beforeUnmount() {
    this.beginForm()
  },
  methods: {
    /** The user is there: what changes from now on may be theirs. */
    beginForm() {
      for (const touch of ['pointerdown', 'keydown']) document.removeEventListener(touch, this.beginForm, true)
      this.formBegun = true
      if (this.formStored) this.formStored = contentOf(this.form)
    },
    /** What was typed in the meantime wins over the record. Why it fails stands in its place, and is said after a tap. */
    async readForm(isOpening = false) {
      const { readRecord, beginRecord } = this as unknown as FormPage
      const opening = { ...this.form }
      try {
        const known = await readRecord?.()
        const record = known ?? (await beginRecord?.())
        const changes = Object.entries(this.form).filter(([field, value]) => value !== opening[field as keyof object])
        const typed = Object.fromEntries(changes)
        const read = { ...opening, ...filled(record ?? {}, opening) }
        if (record) this.formStored = contentOf(read)
        if (known) this.formRead = copyOf(read)
        this.form = { ...read, ...typed }
        void this.restoreDraft(typed)
        this.formReady = true
        this.formUnread = false
      } catch (refusal) {
        if (isOpening) this.formUnread = failureOf(refusal)
        else tellFailure(refusal)
      }
    },

    /** For fields that are chosen together; unlike `Object.assign` it knows their names. */
    fillForm<Form extends object>(this: { form: Form }, fields: Partial<NoInfer<Form>>) {
      Object.assign(this.form, fields)
    },

    async submitForm() {
      if (this.formBusy) return
      this.formBusy = true
      // A form that is left, or lies under the next page, sends nothing more until it is back.
      this.formLeft = Boolean(await this.saveForm().catch(tellFailure))
      this.formBusy = this.formLeft
    },
    /** What is changed in a record that keeps no draft would be lost on the way back. */
    holdChanges(): boolean {
      const isKept = !this.formBegun || !this.formStored || this.formBusy || this.draftOption()
      if (isKept || contentOf(this.form) === this.formStored) return false
      const buttons = { confirmText: '离开', cancelText: '继续填写' }
      void confirm({ text: '离开后，填写的内容不会保留', ...buttons }).then((isSure) => isSure && closePage(this.page))
      return true
    },
    /** What others have changed meanwhile stays as they have it; where the user has changed it, too, they choose. */
    async joinChanges(): Promise<boolean> {
      const page = this as unknown as FormPage<Fields>
      const record = this.formRead && (await page.readRecord!())
      if (!record) return true
      const [form, read] = [this.form, this.formRead] as Fields[]
      const now = { ...this.formOpening, ...filled(record, this.formOpening) } as Fields
      const rows = [...this.formBlocks].flatMap((block) => (block.form === form ? block.rows : []))
      const sent = this.formSent as Fields[]
      const { news, disputed } = join({ read, sent, now, form }, partsOf({ ...read, ...now }, rows, page))
      Object.assign(form, news)
      this.formRead = copyOf(now)
      if (!disputed.length) return true
      const theirs = await Promise.all(disputed.map((field) => wordsOf(field, now, rows)))
      const isSure = await confirm({
        title: '这里刚才已有修改',
        text: [...theirs.filter(Boolean), this.$say('要换成您填写的内容吗？')].join('\n\n'),
        confirmText: '换成我的',
        cancelText: '返回修改',
      })
      // Who takes their time to choose may find something newer.
      return Boolean(isSure) && this.joinChanges()
    },
    /** True when the page is about to close, or another one has opened. */
    async saveForm() {
      const page = this as unknown as FormPage
      const { readRecord, saveRecord, formEnd, formSaved } = page
      const isRight = () => this.$mUtils.validateForm(this.form, page.formRules)
      this.flushDraft()
      // A record that could not be read is never overwritten with an empty one.
      if (!this.formReady) await this.readForm()
      const uploads = await Promise.all([...this.formUploads].map((finish) => finish()))
      if (!this.formReady || uploads.includes(false) || !isRight()) return false
      // Both people's changes together may lack something.
      if (!(await this.joinChanges()) || !isRight()) return false
      this.formSent.push(copyOf(this.form))

      const name = this.draftOption()?.key ?? this.page.route
      const answer = await sendOnce(name, saveRecord).catch((failure) => {
        // Whoever comes back to the draft, also after a restart, may have sent it already.
        if (!isRefusal(failure)) this.saveDraft()
        throw failure
      })
      if (answer !== undefined && !succeeded(answer)) throw answer
      this.removeDraft()
      // A new record may get its id there.
      await formSaved?.(answer as Body)
      this.formStored = contentOf(this.form)
      if (readRecord) this.formRead = copyOf(this.form)
      this.formSent = [copyOf(this.form)]
      if (formSaved) return currentPage() !== this.page
      toast(formEnd?.text ?? (answer?.message || answer?.msg || '保存成功'))
      void leaveSoon(this.page, formEnd)
      return true
    },
  },
})
