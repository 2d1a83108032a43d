import { defineComponent, markRaw } from 'vue'
import { copyOf, differs, type Fields } from './content'
import { pageOf, type RegisterRows } from './form-page'
import { fieldsOf, type FormRow } from './rows'

/** Finds the fields of a form that the user has changed. */
export const formChangesMixin = defineComponent({
  provide(): { registerRows: RegisterRows } {
    return { registerRows: this.registerRows }
  },
  data: () => ({
    form: {} as object,
    /** The record that the form is compared with to find the user's changes. */
    formBase: {} as Fields,
    formInitial: {} as Fields,
    /** Descriptions of the fields that the page has shown, by field name. */
    formRowsShown: markRaw(new Map<string, FormRow<Fields>>()),
  }),
  created() {
    this.formInitial = copyOf(this.form) as Fields
    this.formBase = copyOf(this.formInitial)
  },
  methods: {
    registerRows(form: object, rows: FormRow<Fields>[]) {
      if (form === this.form) rows.forEach((row) => this.formRowsShown.set(row.field, row))
    },
    allRows(): FormRow<Fields>[] {
      return [...this.formRowsShown.values(), ...(pageOf(this).formRows ?? [])]
    },
    /** Groups the fields that change together, such as a region's name and code. */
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

    /** Sets several fields at once. Unlike with `Object.assign`, misspelt names are type errors. */
    fillForm<Form extends object>(this: { form: Form }, fields: Partial<NoInfer<Form>>) {
      Object.assign(this.form, fields)
    },
    /** Sets fields that the page has determined itself. They don't count as the user's changes. */
    updateForm<Form extends object>(this: { form: Form; formBase: Fields }, fields: Partial<NoInfer<Form>>) {
      Object.assign(this.form, fields)
      Object.assign(this.formBase, copyOf(fields))
    },
  },
})
