import type { Rules } from '@/common/utils'
import type { Body } from '@/utils/client'
import type { Fields } from './content'
import type { FormRow } from './rows'

/** Functions that finish the uploads of a field. Each returns whether they have succeeded. */
export type FormUploads = Set<() => Promise<boolean>>
export type RegisterRows = (form: object, rows: FormRow<Fields>[]) => void
/** Why the form's record couldn't be loaded. Shown instead of the fields. */
export interface LoadFailure {
  reason: boolean | string
  retry: () => void
}

/** What a page with `recordFormMixin` provides besides its `form`. */
export interface FormPage<Form extends object = object, RuledField = keyof Form> {
  formRules: Rules<Form> & { [misspelt in Exclude<RuledField, keyof Form> & string]?: never }
  /** Describes fields for drafts and merging. Only needed for rows that `form-rows` doesn't show. */
  formRows?: FormRow<Form>[]
  /**
   * Loads the record, `undefined` if there is none yet. Called again before saving, to merge changes from elsewhere.
   */
  readRecord?(): Promise<Partial<Form> | undefined>
  /** Loads the initial content of a new record. */
  beginRecord?(): Promise<Partial<Form> | undefined>
  /** Sends `this.form`. May throw `{ msg }` for errors that the rules can't find. */
  saveRecord(): Promise<(Pick<Body, 'code'> & Partial<Body>) | void>
  /**
   * What happens after saving: the toast (by default the backend's message), and how many pages close or which page is
   * `next`.
   */
  formEnd?: { text?: string; delay?: number; back?: number; next?: string }
  /** Replaces `formEnd`. Return the promise of the navigation, so that the form stays busy until then. */
  formSaved?(response: Body): unknown
  formDraft?: FormDraft<Form>
}
/** The mixins don't know the type of the page that uses them. */
export const pageOf = (component: unknown) => component as FormPage<Fields>

export interface FormDraft<Form extends object = object> {
  key: string
  /**
   * Asked before the draft is restored. Without it, the draft is restored at once, and the navigation bar offers to
   * clear the form.
   */
  question?: string
  /** The draft is only stored if one of these fields has content. */
  essential?: (keyof Form)[]
  /** Keeps the draft after saving, until the page removes it, for example after a payment. */
  keepAfterSave?: boolean
}
