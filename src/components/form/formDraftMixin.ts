import { defineComponent, inject } from 'vue'
import { drafts } from '@/common/own'
import { userId } from '@/common/session'
import { confirm, toast } from '@/platform/dialogs'
import type { Page } from '@/platform/navigation'
import { differs, type Fields } from './content'
import { restored } from './restored'

export interface DraftOption<Form extends object = object> {
  /** Names the record that is written. */
  key: string
  /** Asked before the draft is taken up again. Without a question it stands in the form, and the page's bar says so. */
  content?: string
  /** Fields that never stay on the device: identity numbers, pictures of papers. */
  secret?: (keyof Form)[]
  /** What stands in the form isn't worth a question yet. */
  isEmpty?: boolean
}
interface Draft {
  data: object
  /** What stood in these fields of a known record: it may have changed meanwhile. */
  read?: object
  savedAt: number
  /** Empty: someone who had not logged in yet. */
  writer: string
  lost?: string[]
}

const PAUSE = 800
const LIFETIME = 7 * 24 * 60 * 60 * 1000

/** For a draft that its form has kept beyond its end, as until a payment. */
export const forgetDraft = (key: string) => drafts.remove(key)

/** Keeps on the device what was typed into a form, for its writer only, until it is sent. */
export const formDraftMixin = defineComponent({
  data: () => ({
    page: inject<Page>('page')!,
    /** The page's own `form` takes its place, and says which fields there are. */
    form: {} as object,
    /** The record stands in the form: from now on, changes are the user's. */
    formReady: false,
    /** The record's fields as they were read or saved last; nothing while there is none. */
    formRead: undefined as object | undefined,
    draftTimer: 0,
    draftSavedAt: 0,
    draftWriter: userId('vq'),
    /** The numbers of its calls without an answer: it may be stored already when it is sent again. */
    formLost: new Set<string>(),
  }),
  watch: {
    form: {
      deep: true,
      // At once: the record that was just read is no change of it.
      flush: 'sync',
      handler() {
        if (this.formReady) this.scheduleSaveDraft()
      },
    },
  },
  created() {
    this.page.onHide(this.flushDraft)
    this.page.onEnd(() => restored.delete(this.page.id))
  },
  methods: {
    draftOption() {
      return (this as { $draftOption?(): DraftOption | undefined }).$draftOption?.()
    },
    /** The same also when the login expires meanwhile. */
    writer(): string {
      return userId('vq') || this.draftWriter
    },
    /** The first change is stored at once, those that follow quickly once they pause. */
    scheduleSaveDraft() {
      if (!this.draftTimer && Date.now() - this.draftSavedAt >= PAUSE) this.saveDraft()
      window.clearTimeout(this.draftTimer)
      this.draftTimer = window.setTimeout(this.saveDraft, PAUSE)
    },
    saveDraft() {
      this.forgetChange()
      const option = this.draftOption()
      if (!option || option.isEmpty) return
      const [form, known] = [this.form, this.formRead] as [Fields, Fields | undefined]
      const isKept = (field: string) =>
        !option.secret?.includes(field as never) && (!known || differs([field], form, known))
      const kept = (record: Fields) => Object.fromEntries(Object.entries(record).filter(([field]) => isKept(field)))
      this.draftSavedAt = Date.now()
      const lost = [...this.formLost]
      const draft: Draft = { data: kept(form), savedAt: this.draftSavedAt, writer: this.writer(), lost }
      if (known) draft.read = kept(known)
      drafts.set(option.key, draft)
    },
    /** Stores what still waits. After a form was sent nothing does, until a field changes. */
    flushDraft() {
      if (this.draftTimer) this.saveDraft()
    },
    forgetChange() {
      window.clearTimeout(this.draftTimer)
      this.draftTimer = 0
    },
    removeDraft() {
      this.forgetChange()
      restored.delete(this.page.id)
      const option = this.draftOption()
      if (option) forgetDraft(option.key)
    },
    /** Puts the draft into the form; `typed` is newer. */
    async restoreDraft(typed: object) {
      const option = this.draftOption()
      if (!option) return
      const draft = drafts.get<Draft>(option.key)
      if (!draft || (draft.writer && draft.writer !== this.writer())) return
      if (!(Date.now() - draft.savedAt <= LIFETIME)) return this.removeDraft()
      if (option.content) {
        const buttons = { confirmText: '继续编辑', cancelText: '重新填写' }
        const answer = await confirm({ title: '恢复未完成的填写', text: option.content, ...buttons })
        // Who goes back instead has lost nothing.
        if (answer === false) return this.removeDraft()
        toast('已恢复上次填写内容')
      }
      draft.lost?.forEach((number) => this.formLost.add(number))
      if (this.formRead) this.formRead = { ...this.formRead, ...draft.read }
      const before = this.form
      this.form = { ...before, ...draft.data, ...typed }
      const isNews = differs(Object.keys(this.form), this.form as Fields, before as Fields)
      if (isNews && !option.content) restored.set(this.page.id, () => this.beginAnew(before))
    },
    async beginAnew(form: object) {
      if (!(await confirm({ text: '清空已填写的内容？' }))) return
      this.form = form
      this.removeDraft()
    },
  },
})
