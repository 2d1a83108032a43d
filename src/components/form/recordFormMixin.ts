import { computed, defineComponent, inject, markRaw, nextTick, type ComputedRef } from 'vue'
import { loadError, succeeded, toastError } from '@/common/answers'
import { confirm, toast } from '@/platform/dialogs'
import { closePage, currentPage, type Page } from '@/platform/navigation'
import type { Body } from '@/utils/client'
import { sendOnce } from '@/utils/send-once'
import { differs, isEmpty, type Fields } from './content'
import { draftStore, loadDraft, type Changes } from './drafts'
import type { FormPage, FormUploads, RegisterRows, LoadFailure } from './form-page'
import { leavePage } from './leave'
import { merge } from './merge'
import { restoredDrafts } from './restored'
import { fieldsOf, type FormRow } from './rows'
import { describe } from './describe'

const copyOf = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value))
const pick = (record: Fields, fields: string[]): Fields =>
  Object.fromEntries(fields.flatMap((field) => (field in record ? [[field, record[field]]] : [])))
/** Backends send null or "null" for empty fields. The form uses its own empty values. */
const filled = (record: Fields, empty: Fields): Fields => {
  const known = Object.entries(record).filter(([, value]) => (value ?? 'null') !== 'null')
  return { ...empty, ...Object.fromEntries(known) }
}

/**
 * A form for one record. `formBase` is the record as the user has seen it, so its differences from `form` are the
 * user's changes. They are kept while the record loads, stored as a draft, and merged with changes from elsewhere
 * before saving.
 */
export const recordFormMixin = defineComponent({
  provide(): {
    formUploads: FormUploads
    noteRows: RegisterRows
    unread: ComputedRef<LoadFailure | undefined>
  } {
    return {
      formUploads: this.formUploads,
      noteRows: this.noteRows,
      unread: computed(() => (this.formUnread ? { reason: this.formUnread, retry: () => this.readForm() } : undefined)),
    }
  },
  data: () => ({
    page: inject<Page>('page')!,
    form: {} as object,
    formBase: {} as Fields,
    /** The form as it was last sent. The backend may have stored it although the response was lost. */
    formSent: undefined as Fields | undefined,
    /** The form and the backend's record when the user was last shown a conflict and chose to continue editing. */
    formConflict: undefined as { form: Fields; latest: Fields } | undefined,
    /** The form's initial content. */
    formEmpty: {} as Fields,
    /** Whether the backend already has the record. */
    formStored: false,
    formLoading: undefined as Promise<void> | undefined,
    formReady: false,
    /** Why the record couldn't be loaded, for `load-state`. */
    formUnread: false as boolean | string,
    formBusy: false,
    /** Whether the form was saved, and is closing or covered by the next page. */
    formLeft: false,
    formUploads: new Set() as FormUploads,
    /** All rows that were rendered so far, by field. */
    formDrawn: markRaw(new Map<string, FormRow<Fields>>()),
    formDrafts: {} as ReturnType<typeof draftStore>,
  }),
  watch: {
    /**
     * Locks all fields of the page, and buttons with the class `form-action`, which add or remove fields. What is
     * changed while the form is being saved would be lost.
     */
    formBusy(isBusy: boolean) {
      const page = (this.$el as Node).parentElement!
      const fields = page.querySelectorAll<HTMLElement>('.van-cell, .media-field, .form-action')
      fields.forEach((field) => field.toggleAttribute('inert', isBusy))
    },
  },
  created() {
    this.formEmpty = copyOf(this.form) as Fields
    this.formBase = copyOf(this.formEmpty)
    this.page.onShow(() => {
      if (this.formLeft) this.formBusy = this.formLeft = false
    })
    this.formDrafts = markRaw(draftStore(this.draftKey, this.draftChanges))
    this.page.onHide(this.formDrafts.flush)
    this.page.onBack(this.askToLeave)
    this.loadForm().catch((error) => (this.formUnread = loadError(error)))
  },
  unmounted() {
    restoredDrafts.delete(this.page.id)
  },
  methods: {
    noteRows(form: object, rows: FormRow<Fields>[]) {
      if (form === this.form) rows.forEach((row) => this.formDrawn.set(row.field, row))
    },
    knownRows(): FormRow<Fields>[] {
      return [...this.formDrawn.values(), ...((this as unknown as FormPage<Fields>).formRows ?? [])]
    },
    /** Returns all fields. Those that change together are in one group. */
    formGroups(): string[][] {
      const groups: string[][] = []
      const add = (fields: string[]) => groups.flat().includes(fields[0]) || groups.push(fields)
      this.knownRows().forEach((row) => add(fieldsOf(row)))
      Object.keys({ ...this.formBase, ...this.form }).forEach((field) => add([field]))
      return groups
    },
    changedFields(since?: Fields): string[] {
      return this.formGroups()
        .filter((group) => differs(group, this.form as Fields, since ?? this.formBase))
        .flat()
    },

    /** Loads the record. Simultaneous calls share the request. */
    loadForm() {
      return (this.formLoading ??= this.loadRecord().finally(() => (this.formLoading = undefined)))
    },
    async loadRecord() {
      const { readRecord, beginRecord } = this as unknown as FormPage<Fields>
      const stored = await readRecord?.()
      const record = filled(stored ?? (await beginRecord?.()) ?? {}, this.formEmpty)
      const typed = pick(this.form as Fields, this.changedFields())
      this.formBase = copyOf(record)
      this.form = { ...record, ...typed }
      this.formStored = Boolean(stored)
      this.formReady = true
      this.formUnread = false
      // Components and watchers may now fill in more fields. Only what the user has typed counts as a change.
      await nextTick()
      this.formBase = copyOf({ ...this.form, ...pick(record, Object.keys(typed)) })
      await this.restoreDraft()
      this.$watch('form', this.formDrafts.saveSoon, { deep: true })
      if (Object.keys(typed).length) this.formDrafts.save()
    },
    /** Loads the record again after an error. */
    readForm() {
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

    /** Saves the form, and returns whether it was saved. */
    async submitForm(): Promise<boolean> {
      if (this.formBusy) return false
      this.formBusy = true
      const isSaved = await this.saveForm().catch((error) => Boolean(toastError(error)))
      const { formSaved } = this as unknown as FormPage
      // A saved form can't be sent again until the user comes back to it.
      this.formBusy = this.formLeft = isSaved && (!formSaved || currentPage() !== this.page)
      return isSaved
    },
    async saveForm(): Promise<boolean> {
      const { formRules, formDraft, formEnd, formSaved, readRecord, saveRecord } = this as unknown as FormPage
      const isValid = () => this.$mUtils.validateForm(this.form, formRules)
      if (!this.formReady) await this.loadForm()
      const uploads = await Promise.all([...this.formUploads].map((finish) => finish()))
      // The merged form may be incomplete, so it is validated again.
      if (uploads.includes(false) || !isValid() || !(await this.mergeForm()) || !isValid()) return false
      this.formSent = copyOf(this.form) as Fields
      this.formDrafts.save()
      const response = await sendOnce(this.draftKey(), saveRecord)
      if (response && !succeeded(response)) throw response
      if (!formDraft?.keepAfterSave) {
        this.removeDraft()
        this.formBase = copyOf(this.form) as Fields
      }
      // A new record may get its id here.
      await formSaved?.(response as Body)
      if (!formDraft?.keepAfterSave) this.formBase = copyOf(this.form) as Fields
      this.formStored ||= Boolean(readRecord)
      if (formSaved) return true
      toast(formEnd?.text ?? (response?.message || response?.msg || '保存成功'))
      void leavePage(this.page, formEnd)
      return true
    },
    /**
     * Merges changes from elsewhere into the form, and asks the user about conflicts. Returns false if the user wants
     * to edit the form again.
     */
    async mergeForm(): Promise<boolean> {
      const record = this.formStored && (await (this as unknown as FormPage<Fields>).readRecord?.())
      if (!record) return true
      const latest = filled(record, this.formEmpty)
      const lists: Record<string, string> = {}
      for (const { field, itemRows: rows } of this.knownRows()) if (rows) lists[field] = rows[0].field
      const { formConflict } = this
      // The user has seen that version of the record, so the fields they have edited since then replace it.
      if (formConflict) Object.assign(this.formBase, pick(formConflict.latest, this.changedFields(formConflict.form)))
      const versions = { base: this.formBase, latest, form: this.form as Fields }
      const { merged, base, conflicts } = merge(versions, { sent: this.formSent, groups: this.formGroups(), lists })
      Object.assign(this.form, merged)
      this.formBase = copyOf(base)
      this.formConflict = undefined
      if (!conflicts.length) return true
      const texts = await Promise.all(conflicts.map((conflict) => describe(conflict, this.knownRows())))
      const isSure = await confirm({
        title: '这里刚才已有修改',
        text: [...texts.filter(Boolean), this.$say('要换成您填写的内容吗？')].join('\n\n'),
        confirmText: '换成我的',
        cancelText: '返回修改',
      })
      if (!isSure) this.formConflict = copyOf({ form: this.form as Fields, latest })
      if (!isSure) return false
      this.formBase = copyOf(latest)
      // The record may have changed again while the user was reading.
      return this.mergeForm()
    },

    /**
     * Asks before changes to a stored record are discarded. Drafts of new records are kept, so they need no question.
     */
    askToLeave(): boolean {
      const { formDraft } = this as unknown as FormPage
      if (!this.formStored || formDraft || this.formBusy || !this.changedFields().length) return false
      const buttons = { confirmText: '离开', cancelText: '继续填写' }
      void confirm({ text: '离开后，填写的内容不会保留', ...buttons }).then((isSure) => {
        if (!isSure) return
        this.removeDraft()
        closePage(this.page)
      })
      return true
    },
    draftKey(): string {
      const { id } = this.form as Fields
      const texts = Object.values(this.page.query).filter((value) => typeof value !== 'object')
      return (this as unknown as FormPage).formDraft?.key ?? [this.page.route, ...(id ? [id] : texts)].join(' ')
    },
    /** Whether the field may be part of a draft. Private data may not. */
    isKept(field: string): boolean {
      const row = this.knownRows().find((row) => fieldsOf(row).includes(field))
      return !row || !(row.locked || (row.secret ?? (row.paper || row.kind === 'identity')))
    },
    draftChanges(): Changes | undefined {
      const { essential } = (this as unknown as FormPage<Fields>).formDraft ?? {}
      const fields = this.changedFields().filter(this.isKept)
      if (!fields.length || essential?.every((field) => isEmpty((this.form as Fields)[field]))) return
      const [data, base] = [this.form as Fields, this.formBase].map((record) => pick(record, fields))
      return { data, base, sent: this.formSent && pick(this.formSent, fields) }
    },
    removeDraft() {
      restoredDrafts.delete(this.page.id)
      this.formDrafts.remove()
    },
    async restoreDraft() {
      const { formDraft } = this as unknown as FormPage
      const draft = loadDraft(this.draftKey())
      if (!draft) return
      const before = { form: this.form as Fields, base: this.formBase }
      // What was typed in the meantime is newer than the draft.
      const typed = this.changedFields()
      const fields = Object.keys(draft.data).filter((field) => this.isKept(field) && !typed.includes(field))
      if (!differs(fields, draft.data, before.form)) return fields.length ? this.removeDraft() : undefined
      if (formDraft?.question) {
        const buttons = { confirmText: '继续编辑', cancelText: '重新填写' }
        const answer = await confirm({ title: '恢复未完成的填写', text: formDraft.question, ...buttons })
        // If the user goes back instead of answering, the draft stays.
        if (answer === false) return this.removeDraft()
        toast('已恢复上次填写内容')
      }
      this.formSent = draft.sent
      this.formBase = { ...before.base, ...pick(draft.base ?? {}, fields) }
      this.form = { ...before.form, ...pick(draft.data, fields) }
      if (!formDraft?.question) restoredDrafts.set(this.page.id, () => this.beginAnew(before))
    },
    async beginAnew({ form, base }: { form: object; base: Fields }) {
      if (!(await confirm({ text: '清空已填写的内容？' }))) return
      this.form = form
      this.formBase = base
      this.removeDraft()
    },
  },
})
