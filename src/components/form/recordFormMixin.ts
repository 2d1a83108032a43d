import { computed, defineComponent, inject, markRaw, nextTick, type ComputedRef } from 'vue'
import { loadError, succeeded, toastError } from '@/common/responses'
import { confirm, toast } from '@/platform/dialogs'
import { closePage, currentPage, type Page } from '@/platform/navigation'
import type { Body } from '@/utils/client'
import { sendOnce } from '@/utils/send-once'
import { differs, isEmpty, type Fields } from './content'
import { draftStore, loadDraft, type Changes } from './drafts'
import type { FormPage, FormUploads, RegisterRows, LoadFailure } from './form-page'
import { leavePage } from './leave'
import { merge, type Conflict } from './merge'
import { restoredDrafts } from './restored'
import { fieldsOf, type FormRow } from './rows'
import { describeConflict } from './describe'

const copyOf = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value))
const pickFields = (record: Fields, fields: string[]): Fields =>
  Object.fromEntries(fields.filter((field) => field in record).map((field) => [field, record[field]]))
/** Replaces missing values, which backends send as null or "null", by the form's initial ones. */
const withDefaults = (record: Fields, initial: Fields): Fields => {
  const present = Object.entries(record).filter(([, value]) => (value ?? 'null') !== 'null')
  return { ...initial, ...Object.fromEntries(present) }
}
/** Returns what the page provides besides its `form`. */
const pageOf = (component: unknown) => component as FormPage<Fields>

/**
 * A form for one record. It loads the record, saves it and closes the page; the page provides the requests (`FormPage`).
 *
 * `formBase` is the record as the user has seen it. Fields of `form` that differ from it are the user's changes: they
 * stay while the record loads, are stored as a draft, and are merged with the backend's latest version before saving.
 */
export const recordFormMixin = defineComponent({
  provide(): {
    formUploads: FormUploads
    registerRows: RegisterRows
    loadFailure: ComputedRef<LoadFailure | undefined>
  } {
    const { formUploads, registerRows } = this
    const loadFailure = computed(() =>
      this.formLoadError ? { reason: this.formLoadError, retry: () => this.reloadForm() } : undefined,
    )
    return { formUploads, registerRows, loadFailure }
  },
  data: () => ({
    page: inject<Page>('page')!,
    form: {} as object,
    formBase: {} as Fields,
    /** The form as it was last sent. The backend may have stored it although the response was lost. */
    formSent: undefined as Fields | undefined,
    /** The form and the backend's record when the user was asked about a conflict and chose to continue editing. */
    formConflict: undefined as { form: Fields; latest: Fields } | undefined,
    /** The content of `form` when the page opened. */
    formInitial: {} as Fields,
    /** Whether the backend already has the record. */
    formStored: false,
    formLoading: undefined as Promise<void> | undefined,
    formReady: false,
    /** Why the record couldn't be loaded, for `load-state`. */
    formLoadError: false as boolean | string,
    formBusy: false,
    /** Whether the form was saved, and its page is closing or covered by the next one. */
    formClosing: false,
    formUploads: new Set() as FormUploads,
    /** The rows that `form-rows` has shown, by field. */
    formRowsShown: markRaw(new Map<string, FormRow<Fields>>()),
    formDraftStore: {} as ReturnType<typeof draftStore>,
  }),
  watch: {
    /**
     * Locks the page's fields and the buttons that add or remove fields (`form-action`), as changes made while the form
     * is being saved would be lost.
     */
    formBusy(isBusy: boolean) {
      const pageElement = (this.$el as Node).parentElement!
      const fields = pageElement.querySelectorAll<HTMLElement>('.van-cell, .media-field, .form-action')
      fields.forEach((field) => field.toggleAttribute('inert', isBusy))
    },
  },
  created() {
    this.formInitial = copyOf(this.form) as Fields
    this.formBase = copyOf(this.formInitial)
    this.page.onShow(() => {
      if (this.formClosing) this.formBusy = this.formClosing = false
    })
    this.formDraftStore = markRaw(draftStore(this.draftKey, this.draftChanges))
    this.page.onHide(this.formDraftStore.flush)
    this.page.onBack(this.askToLeave)
    this.loadForm().catch((error) => (this.formLoadError = loadError(error)))
  },
  unmounted() {
    restoredDrafts.delete(this.page.id)
  },
  methods: {
    registerRows(form: object, rows: FormRow<Fields>[]) {
      if (form === this.form) rows.forEach((row) => this.formRowsShown.set(row.field, row))
    },
    allRows(): FormRow<Fields>[] {
      return [...this.formRowsShown.values(), ...(pageOf(this).formRows ?? [])]
    },
    /** Returns all fields in groups that change together, such as a region with its codes. */
    fieldGroups(): string[][] {
      const groups: string[][] = []
      const singleFields = Object.keys({ ...this.formBase, ...this.form }).map((field) => [field])
      for (const group of [...this.allRows().map(fieldsOf), ...singleFields])
        if (!groups.flat().includes(group[0])) groups.push(group)
      return groups
    },
    /** Returns the fields that differ from `record`, by default those that the user has changed. */
    changedFields(record?: Fields): string[] {
      const hasChanged = (group: string[]) => differs(group, this.form as Fields, record ?? this.formBase)
      return this.fieldGroups().filter(hasChanged).flat()
    },

    /** Simultaneous calls share the request. */
    loadForm() {
      return (this.formLoading ??= this.loadRecord().finally(() => (this.formLoading = undefined)))
    },
    async loadRecord() {
      const { readRecord, beginRecord } = pageOf(this)
      const stored = await readRecord?.()
      const record = withDefaults(stored ?? (await beginRecord?.()) ?? {}, this.formInitial)
      const changes = pickFields(this.form as Fields, this.changedFields())
      this.formBase = copyOf(record)
      this.form = { ...record, ...changes }
      this.formStored = Boolean(stored)
      this.formReady = true
      this.formLoadError = false
      // Components and watchers may now fill in more fields, which don't count as the user's changes.
      await nextTick()
      this.formBase = copyOf({ ...this.form, ...pickFields(record, Object.keys(changes)) })
      await this.restoreDraft()
      this.$watch('form', this.formDraftStore.saveSoon, { deep: true })
      if (Object.keys(changes).length) this.formDraftStore.save()
    },
    reloadForm() {
      return this.loadForm().catch(toastError)
    },
    /** Sets several fields at once. Unlike `Object.assign`, it checks their names. */
    fillForm<Form extends object>(this: { form: Form }, fields: Partial<NoInfer<Form>>) {
      Object.assign(this.form, fields)
    },
    /** Sets fields that the page has determined itself. They don't count as the user's changes. */
    updateForm<Form extends object>(this: { form: Form; formBase: Fields }, fields: Partial<NoInfer<Form>>) {
      Object.assign(this.form, fields)
      Object.assign(this.formBase, copyOf(fields))
    },

    /** Returns whether the form was saved. */
    async submitForm(): Promise<boolean> {
      if (this.formBusy) return false
      this.formBusy = true
      const isSaved = await this.saveForm().catch((error) => Boolean(toastError(error)))
      const isPageOpen = Boolean(pageOf(this).formSaved) && currentPage() === this.page
      // A saved form can't be sent again until the user comes back to it.
      this.formBusy = this.formClosing = isSaved && !isPageOpen
      return isSaved
    },
    async saveForm(): Promise<boolean> {
      const { formRules, formDraft, formEnd, formSaved, readRecord, saveRecord } = pageOf(this)
      const isValid = () => this.$mUtils.validateForm(this.form, formRules)
      if (!this.formReady) await this.loadForm()
      const uploads = await Promise.all([...this.formUploads].map((finish) => finish()))
      if (uploads.includes(false) || !isValid()) return false
      // The merged form may be incomplete, so it is validated again.
      if (!(await this.mergeForm()) || !isValid()) return false

      this.formSent = copyOf(this.form) as Fields
      this.formDraftStore.save()
      const response = await sendOnce(this.draftKey(), saveRecord)
      if (response && !succeeded(response)) throw response
      if (!formDraft?.keepAfterSave) {
        this.removeDraft()
        this.formBase = copyOf(this.form) as Fields
      }
      // The page may set the id of a new record here.
      await formSaved?.(response as Body)
      if (!formDraft?.keepAfterSave) this.formBase = copyOf(this.form) as Fields
      this.formStored ||= Boolean(readRecord)
      if (formSaved) return true
      toast(formEnd?.text ?? (response?.message || response?.msg || '保存成功'))
      void leavePage(this.page, formEnd)
      return true
    },
    /**
     * Merges the backend's latest version into the form, and asks the user about conflicts. Returns false if the user
     * wants to edit the form again.
     */
    async mergeForm(): Promise<boolean> {
      const record = this.formStored && (await pageOf(this).readRecord?.())
      if (!record) return true
      const latest = withDefaults(record, this.formInitial)
      if (this.formConflict) {
        // The user has seen that version in the question. Fields edited since then don't conflict with it again.
        const editedFields = this.changedFields(this.formConflict.form)
        Object.assign(this.formBase, pickFields(this.formConflict.latest, editedFields))
      }
      const nameFields: Record<string, string> = {}
      for (const { field, itemRows } of this.allRows()) if (itemRows) nameFields[field] = itemRows[0].field
      const { merged, base, conflicts } = merge(
        { base: this.formBase, latest, form: this.form as Fields },
        { sent: this.formSent, groups: this.fieldGroups(), nameFields },
      )
      Object.assign(this.form, merged)
      this.formBase = copyOf(base)
      this.formConflict = undefined
      if (!conflicts.length) return true
      if (!(await this.confirmReplacing(conflicts))) {
        this.formConflict = copyOf({ form: this.form as Fields, latest })
        return false
      }
      this.formBase = copyOf(latest)
      // The record may have changed again while the user was reading the question.
      return this.mergeForm()
    },
    async confirmReplacing(conflicts: Conflict[]) {
      const texts = await Promise.all(conflicts.map((conflict) => describeConflict(conflict, this.allRows())))
      return confirm({
        title: '这里刚才已有修改',
        text: [...texts.filter(Boolean), this.$translate('要换成您填写的内容吗？')].join('\n\n'),
        confirmText: '换成我的',
        cancelText: '返回修改',
      })
    },

    /**
     * Asks before changes to a stored record are discarded, and returns whether the page stays open until then. Drafts
     * of new records are kept, so they need no question.
     */
    askToLeave(): boolean {
      if (!this.formStored || pageOf(this).formDraft || this.formBusy || !this.changedFields().length) return false
      const question = { text: '离开后，填写的内容不会保留', confirmText: '离开', cancelText: '继续填写' }
      void confirm(question).then((isSure) => {
        if (!isSure) return
        this.removeDraft()
        closePage(this.page)
      })
      return true
    },
    draftKey(): string {
      const { id } = this.form as Fields
      const texts = Object.values(this.page.query).filter((value) => typeof value !== 'object')
      return pageOf(this).formDraft?.key ?? [this.page.route, ...(id ? [id] : texts)].join(' ')
    },
    /** Whether a draft may contain the field. Private data isn't stored on the phone. */
    isStorable(field: string): boolean {
      const row = this.allRows().find((row) => fieldsOf(row).includes(field))
      if (!row) return true
      const isPrivate = row.secret ?? (row.paper || row.kind === 'identity')
      return !row.locked && !isPrivate
    },
    draftChanges(): Changes | undefined {
      const { essential } = pageOf(this).formDraft ?? {}
      const fields = this.changedFields().filter(this.isStorable)
      if (!fields.length || essential?.every((field) => isEmpty((this.form as Fields)[field]))) return
      return {
        data: pickFields(this.form as Fields, fields),
        base: pickFields(this.formBase, fields),
        sent: this.formSent && pickFields(this.formSent, fields),
      }
    },
    removeDraft() {
      restoredDrafts.delete(this.page.id)
      this.formDraftStore.remove()
    },
    async restoreDraft() {
      const { formDraft } = pageOf(this)
      const draft = loadDraft(this.draftKey())
      if (!draft) return
      const withoutDraft = { form: this.form as Fields, base: this.formBase }
      // Fields that the user has changed while the record was loading are newer than the draft.
      const changed = this.changedFields()
      const fields = Object.keys(draft.data).filter((field) => this.isStorable(field) && !changed.includes(field))
      if (!differs(fields, draft.data, withoutDraft.form)) return fields.length ? this.removeDraft() : undefined
      if (formDraft?.question) {
        const buttons = { confirmText: '继续编辑', cancelText: '重新填写' }
        const answer = await confirm({ title: '恢复未完成的填写', text: formDraft.question, ...buttons })
        // `undefined` means that the user has gone back without an answer. Then the draft is restored, too.
        if (answer === false) return this.removeDraft()
        toast('已恢复上次填写内容')
      }
      this.formSent = draft.sent
      this.formBase = { ...withoutDraft.base, ...pickFields(draft.base ?? {}, fields) }
      this.form = { ...withoutDraft.form, ...pickFields(draft.data, fields) }
      if (!formDraft?.question) restoredDrafts.set(this.page.id, () => this.clearForm(withoutDraft))
    },
    async clearForm({ form, base }: { form: object; base: Fields }) {
      if (!(await confirm({ text: '清空已填写的内容？' }))) return
      this.form = form
      this.formBase = base
      this.removeDraft()
    },
  },
})
