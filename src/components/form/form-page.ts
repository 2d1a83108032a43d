import type { Rules } from '@/common/utils'
import type { Body } from '@/utils/client'
import type { Fields } from './content'
import type { FormRow } from './rows'

/** Functions that wait for a field's uploads and return whether they have succeeded. */
export type FormUploads = Set<() => Promise<boolean>>
export type RegisterRows = (form: object, rows: FormRow<Fields>[]) => void
/** Why the form's record couldn't be loaded. Shown instead of the fields. */
export interface LoadFailure {
  reason: boolean | string
  retry: () => void
}

/** What a page provides for the form in `recordFormMixin`. */
export interface FormPage<Form extends object = object, RuledField = keyof Form> {
  formRules: Rules<Form> & { [misspelt in Exclude<RuledField, keyof Form> & string]?: never }
  /** Descriptions of fields that the component `form-rows` doesn't show. */
  formRows?: FormRow<Form>[]
  /** Loads the stored record, or `undefined` if there is none. Called again before saving, to merge newer changes. */
  readRecord?(): Promise<Partial<Form> | undefined>
  /** Loads the initial content of a new record. */
  beginRecord?(): Promise<Partial<Form> | undefined>
  /** Sends the form to the backend. May throw `{ msg }` to show an error. */
  saveRecord(): Promise<(Pick<Body, 'code'> & Partial<Body>) | void>
  /** What happens after saving: the toast's `text`, how many pages to go `back`, or the `next` page. */
  formEnd?: { text?: string; delay?: number; back?: number; next?: string }
  /** Called after saving instead of using `formEnd`. The form stays locked until the returned promise resolves. */
  formSaved?(response: Body): unknown
  formDraft?: FormDraft<Form>
  /**
   * For orders: if the response to one is lost, the user is asked before another one is sent, even if the form was left
   * in the meantime.
   */
  asksBeforeRepeating?: boolean
}
/** The mixins don't know the type of the page that uses them. */
export const pageOf = (component: unknown) => component as FormPage<Fields>

/** For long forms whose draft stays when the user leaves them. */
export interface FormDraft<Form extends object = object> {
  key: string
  /** The question to ask before restoring the draft. */
  question: string
  /** The draft is only stored if one of these fields has content. */
  essential?: (keyof Form)[]
  /** Keeps the draft after saving, until the page removes it, for example after a payment. */
  keepAfterSave?: boolean
}
