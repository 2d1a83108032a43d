import { defineComponent, inject, markRaw } from 'vue'
import { confirm, toast } from '@/platform/dialogs'
import type { Page } from '@/platform/navigation'
import { markFormLeft } from '@/utils/send-once'
import { differs, isEmpty, pickFields, type Fields } from './content'
import { draftStore, loadDraft, type Changes } from './drafts'
import { formChangesMixin } from './form-changes'
import { pageOf } from './form-page'
import { fieldsOf } from './rows'

/** Stores the user's changes to a form as a draft, and restores them when the form opens again. */
export const formDraftMixin = defineComponent({
  mixins: [formChangesMixin],
  data: () => ({
    page: inject<Page>('page')!,
    /** The form as it was last sent. The backend may have stored it although the response was lost. */
    formSent: undefined as Fields | undefined,
    formDraftStore: {} as ReturnType<typeof draftStore>,
  }),
  created() {
    this.formDraftStore = markRaw(draftStore(this.formKey, this.draftChanges))
    this.page.onHide(this.formDraftStore.flush)
  },
  methods: {
    /** A stored record is identified by its id, a new one by the page's query, in which objects count by their id. */
    formKey(record?: Fields): string {
      const { id } = record ?? (this.form as Fields)
      const queryTexts = Object.entries(this.page.query).map(
        ([name, value]) => `${name}=${typeof value === 'object' ? value.id : value}`,
      )
      return pageOf(this).formDraft?.key ?? [this.page.route, ...(id ? [id] : queryTexts)].join(' ')
    },
    /** Returns the user's changes to store in the draft, or `undefined` if there is nothing to store. */
    draftChanges(): Changes | undefined {
      const form = this.form as Fields
      const fields = this.changedFields().filter(this.isStorable)
      const { essential } = pageOf(this).formDraft ?? {}
      if (!fields.length || essential?.every((field) => isEmpty(form[field]))) return
      return {
        data: pickFields(form, fields),
        base: pickFields(this.formBase, fields),
        sent: this.formSent && pickFields(this.formSent, fields),
      }
    },
    /** Whether a draft may contain the field. */
    isStorable(field: string): boolean {
      const row = this.allRows().find((row) => fieldsOf(row).includes(field))
      if (!row) return true
      const isPrivate = row.secret ?? (row.paper || row.kind === 'identity')
      return !row.locked && !isPrivate
    },

    async restoreDraft() {
      const draft = loadDraft(this.formKey())
      if (!draft) return
      // Fields that the user has changed while the record was loading are newer than the draft.
      const newerFields = this.changedFields()
      const fields = Object.keys(draft.data).filter((field) => this.isStorable(field) && !newerFields.includes(field))
      if (!fields.length) return
      const withoutDraft = { form: this.form as Fields, base: this.formBase }
      if (!differs(fields, draft.data, withoutDraft.form)) return this.removeDraft()

      const isSent = draft.sent && !differs(fields, draft.data, draft.sent)
      const question = pageOf(this).formDraft?.question ?? (isSent && '上次填写的内容可能没有提交成功，是否继续编辑？')
      if (question) {
        const buttons = { confirmText: '继续编辑', cancelText: '重新填写' }
        const answer = await confirm({ title: '恢复未完成的填写', text: question, ...buttons })
        // `undefined` means that the user hasn't answered. Then the draft is restored, too.
        if (answer === false) return this.discardDraft()
      }
      toast('已恢复上次填写内容')
      this.formSent = draft.sent
      this.formBase = { ...withoutDraft.base, ...pickFields(draft.base ?? {}, fields) }
      this.form = { ...withoutDraft.form, ...pickFields(draft.data, fields) }
    },
    removeDraft() {
      this.formDraftStore.remove()
    },
    /** Deletes a draft that the user doesn't want to keep. What is sent next counts as another record. */
    discardDraft() {
      this.removeDraft()
      const { formDraft, asksBeforeRepeating } = pageOf(this)
      if (!formDraft && !asksBeforeRepeating) markFormLeft(this.formKey())
    },
  },
})
