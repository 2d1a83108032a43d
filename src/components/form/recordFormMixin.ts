import { computed, defineComponent, nextTick, type ComputedRef } from 'vue'
import { loadError, succeeded, toastError } from '@/common/responses'
import { thisSession } from '@/common/session'
import { confirm, toast } from '@/platform/dialogs'
import { closePage, currentPage, pageStack, withoutNavigation } from '@/platform/navigation'
import type { Body } from '@/utils/client'
import { sendOnce } from '@/utils/send-once'
import { copyOf, differs, pickFields, withDefaults, type Fields } from './content'
import { describeConflict } from './describe'
import { formDraftMixin } from './form-draft'
import { pageOf, type FormUploads, type LoadFailure } from './form-page'
import { leavePage, untilUncovered } from './leave'
import { merge, type Conflict } from './merge'
import { fieldsOf, type FormRow } from './rows'

/** Requests of forms that are being saved, by the form's key. Their pages may have closed. */
const savingForms = new Map<string, Promise<unknown>>()

/**
 * "waiting": submitted, but the record or uploads are missing. Nothing is sent if the user leaves then. "saved": the
 * page is closing or covered by the next one. "left": the user has left the form, which may still be loading.
 */
type FormStep = 'open' | 'waiting' | 'sending' | 'saved' | 'left'

/** A form that loads and saves a record. The page provides the requests, as described in `FormPage`. */
export const recordFormMixin = defineComponent({
  mixins: [formDraftMixin],
  provide(): { formUploads: FormUploads; loadFailure: ComputedRef<LoadFailure | undefined> } {
    const loadFailure = computed(() =>
      this.formLoadError ? { reason: this.formLoadError, retry: () => this.reloadForm() } : undefined,
    )
    return { formUploads: this.formUploads, loadFailure }
  },
  data: () => ({
    formLoading: undefined as Promise<void> | undefined,
    formReady: false,
    /** Whether the record couldn't be loaded. A string is the reason. */
    formLoadError: false as boolean | string,
    /** Whether the backend has the record and the page can load it. */
    formStored: false,
    formUploads: new Set() as FormUploads,
    formStep: 'open' as FormStep,
    /** The question whether to leave the form, while it is open. */
    formLeaving: undefined as Promise<boolean> | undefined,
    /** The user's and the backend's version, while the user edits the form because of a conflict. */
    formConflict: undefined as { form: Fields; latest: Fields } | undefined,
  }),
  computed: {
    /** Whether the user has submitted the form, until it can be changed again. */
    formBusy(): boolean {
      return this.formStep !== 'open' && this.formStep !== 'left'
    },
  },
  watch: {
    /** Locks the fields while the form is being saved, as changes would be lost. */
    formBusy(isBusy: boolean) {
      const pageElement = (this.$el as Node).parentElement!
      const fields = pageElement.querySelectorAll<HTMLElement>('.van-cell, .media-field, .form-action')
      fields.forEach((field) => field.toggleAttribute('inert', isBusy))
    },
  },
  created() {
    this.page.onShow(() => {
      if (this.formStep === 'saved') this.formStep = 'open'
    })
    this.page.onBack(this.askToLeave)
    const isSameSession = thisSession()
    this.page.onEnd(() => {
      // A sheet also closes while another page lies above, and opens again afterwards.
      const isCovered = currentPage() !== this.page && pageStack().includes(this.page)
      if (isSameSession() && !isCovered) this.discardForm()
    })
    this.loadForm().catch((error) => (this.formLoadError = loadError(error)))
  },
  methods: {
    /** Simultaneous calls share the request. */
    loadForm() {
      return (this.formLoading ??= this.loadRecord().finally(() => (this.formLoading = undefined)))
    },
    reloadForm() {
      return this.loadForm().catch(toastError)
    },
    async loadRecord() {
      const { readRecord, beginRecord } = pageOf(this)
      let stored = await readRecord?.()
      const saving = savingForms.get(this.formKey({ ...this.form, ...stored }))
      // The user has left this form while it was being saved. Its draft is only needed if that fails.
      if (saving) {
        await saving.catch(() => undefined)
        stored = await readRecord?.()
      }
      const loaded = withDefaults(stored ?? (await beginRecord?.()) ?? {}, this.formInitial)
      // Before the record has loaded, only `updateForm` changes `formBase`.
      const isSetByPage = (field: string) => differs([field], this.formBase, this.formInitial)
      const record = { ...loaded, ...pickFields(this.formBase, Object.keys(this.formBase).filter(isSetByPage)) }
      const typedWhileLoading = pickFields(this.form as Fields, this.changedFields())
      const typedFields = Object.keys(typedWhileLoading)
      this.formBase = copyOf(record)
      this.form = { ...record, ...typedWhileLoading }
      this.formStored = Boolean(stored)
      this.formReady = true
      this.formLoadError = false
      // Components and watchers may now fill in more fields. Only those that the user has typed count as changes.
      await nextTick()
      this.formBase = copyOf({ ...this.form, ...pickFields(record, typedFields) })
      // Only a `formDraft` keeps what was typed while loading. Without new input, the earlier draft stays as it is.
      if (this.formStep === 'left' && !(pageOf(this).formDraft && typedFields.length)) return
      await this.restoreDraft()
      this.$watch('form', this.formDraftStore.saveSoon, { deep: true })
      if (typedFields.length) this.formDraftStore.save()
    },

    /** Saves the form after merging changes from elsewhere. Returns whether it was saved. */
    async submitForm(): Promise<boolean> {
      if (this.formStep !== 'open') return false
      this.formStep = 'waiting'
      const isSaved = await this.saveForm().catch((error) => Boolean(toastError(error)))
      // Without `formSaved`, the page closes after a moment.
      const staysOpen = Boolean(pageOf(this).formSaved) && currentPage() === this.page
      // A saved form can't be sent again until the user comes back to it.
      if (this.formBusy) this.formStep = isSaved && !staysOpen ? 'saved' : 'open'
      return isSaved
    },
    async saveForm(): Promise<boolean> {
      const isValid = () => this.$mUtils.validateForm(this.form, pageOf(this).formRules)
      if (!(await this.completeForm()) || !isValid()) return false
      const save = async () => {
        // The merged form may be incomplete, so it is validated again.
        if (!(await this.mergeLatest()) || !isValid()) return
        return { response: await this.sendForm() }
      }
      const key = this.formKey()
      const saving = save()
      savingForms.set(key, saving)
      const saved = await saving.finally(() => savingForms.delete(key))
      if (!saved) return false
      await this.finishForm(saved.response)
      return true
    },
    /** Waits for the record and for uploads. Returns false if an upload has failed or the user has left. */
    async completeForm(): Promise<boolean> {
      if (!this.formReady) await this.loadForm()
      const uploads = await Promise.all([...this.formUploads].map((finish) => finish()))
      const isLeaving = await this.formLeaving
      if (isLeaving || this.formStep === 'left' || uploads.includes(false)) return false
      this.formStep = 'sending'
      return true
    },
    async sendForm() {
      // If the response is lost, the next merge recognises these values as the user's own.
      this.formSent = copyOf(this.form) as Fields
      this.formDraftStore.save()
      const response = await sendOnce(this.formKey(), pageOf(this).saveRecord)
      if (response && !succeeded(response)) throw response
      if (!pageOf(this).formDraft?.keepAfterSave) this.removeDraft()
      return response
    },
    /** Shows the result and leaves the page, or lets the page do so in `formSaved`. */
    async finishForm(response: Partial<Body> | void) {
      const { formDraft, formEnd, formSaved, readRecord } = pageOf(this)
      const markUnchanged = () => {
        if (!formDraft?.keepAfterSave) this.formBase = copyOf(this.form) as Fields
      }
      markUnchanged()
      const showResult = () => formSaved?.(response as Body)
      // If another page lies above the form, it stays locked and continues when the user comes back.
      if (formSaved) await untilUncovered(this.page)
      // If the user has left the page in the meantime, it must not open the next one.
      await (currentPage() === this.page ? showResult() : withoutNavigation(showResult))
      // The page may have set the id of a new record.
      markUnchanged()
      this.formStored ||= Boolean(readRecord)
      if (formSaved) return
      toast(formEnd?.text ?? (response?.message || response?.msg || '保存成功'))
      void leavePage(this.page, formEnd)
    },

    /**
     * Merges the backend's latest version into the form, and asks the user about conflicts. Returns whether saving can
     * continue.
     */
    async mergeLatest(): Promise<boolean> {
      const record = this.formStored && (await pageOf(this).readRecord?.())
      if (!record) return true
      const latest = withDefaults(record, this.formInitial)
      this.acceptEditedConflicts()
      const { merged, base, conflicts } = merge(
        { base: this.formBase, latest, form: this.form as Fields },
        {
          sent: this.formSent,
          groups: this.fieldGroups(),
          nameFields: this.listNameFields(),
          recordGroups: this.recordGroups(),
        },
      )
      Object.assign(this.form, merged)
      this.formBase = copyOf(base)
      if (!conflicts.length) return true
      if (!(await this.confirmReplacing(conflicts))) {
        this.formConflict = copyOf({ form: this.form as Fields, latest })
        return false
      }
      // The user has chosen to replace the backend's version.
      this.formBase = copyOf(latest)
      // The record may have changed again while the user was reading the question.
      return this.mergeLatest()
    },
    /**
     * After a conflict, the user may edit the form instead of choosing a version. Fields edited since then replace the
     * backend's version without another question.
     */
    acceptEditedConflicts() {
      if (!this.formConflict) return
      const { form, latest } = this.formConflict
      Object.assign(this.formBase, pickFields(latest, this.changedFields(form)))
      this.formConflict = undefined
    },
    /** Maps fields with a list of records to the name field of these records, such as `spouses` to `name`. */
    listNameFields(): Record<string, string> {
      const lists = this.allRows().filter(({ itemRows }) => itemRows)
      return Object.fromEntries(lists.map(({ field, itemRows }) => [field, itemRows![0].field]))
    },
    /** Maps fields with a single record to the groups of its fields. */
    recordGroups(): Record<string, string[][]> {
      const isRecord = ({ field, itemRows }: FormRow<Fields>) =>
        itemRows && !Array.isArray((this.form as Fields)[field])
      const records = this.allRows().filter(isRecord)
      return Object.fromEntries(records.map(({ field, itemRows }) => [field, itemRows!.map(fieldsOf)]))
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

    /** Whether leaving the form now would discard changes. */
    wouldLoseChanges(): boolean {
      if (pageOf(this).formDraft) return false
      return this.formStep === 'waiting' || (!this.formBusy && this.changedFields().length > 0)
    },
    async confirmLeaving(): Promise<boolean> {
      if (!this.wouldLoseChanges()) return true
      const question = { text: '离开后，填写的内容不会保留', confirmText: '离开', cancelText: '继续填写' }
      this.formLeaving = confirm(question).then(Boolean)
      return this.formLeaving.finally(() => (this.formLeaving = undefined))
    },
    /** Asks before the page closes with unsaved changes. Returns whether it stays open for now. */
    askToLeave(): boolean {
      if (!this.wouldLoseChanges()) return false
      void this.confirmLeaving().then((isSure) => {
        if (!isSure) return
        this.discardDraft()
        closePage(this.page)
      })
      return true
    },
    /** Deletes the draft when the form closes, except with `formDraft` and while it is being saved. */
    discardForm() {
      const isSaving = this.formStep === 'sending' || this.formStep === 'saved'
      if (pageOf(this).formDraft && this.formStep === 'waiting') toast('还没有提交，填写的内容已存为草稿')
      if (!isSaving) this.formStep = 'left'
      // Before the record has loaded, the user hasn't seen the draft.
      if (pageOf(this).formDraft || !this.formReady) return
      if (!isSaving) return this.discardDraft()
      // If saving fails, the next form asks whether to restore this draft.
      this.formSent ??= copyOf(this.form) as Fields
      this.formDraftStore.save()
    },
  },
})
