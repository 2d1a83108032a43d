import type { Rules } from '@/common/utils'
import type { Body } from '@/utils/client'
import type { Fields } from './content'
import type { FormRow } from './rows'

/** Functions of the fields with uploads: each finishes its uploads and returns whether all have succeeded. */
export type FormUploads = Set<() => Promise<boolean>>
/** Reports to the form which rows are shown for a record. */
export type RegisterRows = (form: object, rows: FormRow<Fields>[]) => void
/** Why a form's record couldn't be loaded. Shown instead of the fields. */
export interface LoadFailure {
  reason: boolean | string
  retry: () => void
}

/** What a page provides besides its `form`. The type check reports missing parts at the name of the mixin. */
export interface FormPage<Form extends object = object, RuledField = keyof Form> {
  formRules: Rules<Form> & { [misspelt in Exclude<RuledField, keyof Form> & string]?: never }
  /** Rows for fields that the page renders itself. */
  formRows?: FormRow<Form>[]
  /** Loads the record, `undefined` if there is none yet. It is loaded again before it is saved. */
  readRecord?(): Promise<Partial<Form> | undefined>
  /** Loads the initial content of a new record. */
  beginRecord?(): Promise<Partial<Form> | undefined>
  /** Sends `this.form`. May throw `{ msg }` for errors that the rules can't find. */
  saveRecord(): Promise<(Pick<Body, 'code'> & Partial<Body>) | void>
  /** The toast after saving (by default the backend's message), and the number of pages to close or the `next` page. */
  formEnd?: { text?: string; delay?: number; back?: number; next?: string }
  /** Replaces `formEnd`. Return the promise of the navigation, so that the form stays busy until then. */
  formSaved?(response: Body): unknown
  /** Options for the draft, such as a key that several pages share. */
  formDraft?: FormDraft<Form>
}
export interface FormDraft<Form extends object = object> {
  key: string
  /**
   * The question before the draft is restored. Without it, the draft is restored at once, and the navigation bar offers
   * to clear the form.
   */
  question?: string
  /** The draft is only stored if one of these fields is filled in. */
  essential?: (keyof Form)[]
  /** Keeps the draft after saving, until the page removes it, for example after a payment. */
  keepAfterSave?: boolean
}
