import { defineComponent } from 'vue'
import { succeeded, tellFailure } from '@/common/answers'
import type { Rule } from '@/common/utils'
import { toast } from '@/platform/dialogs'
import { navigateBack, type Page } from '@/platform/navigation'
import type { Body } from '@/utils/client'

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each page has a record of its own
type Form = Record<string, any>
/** What a page with a form gives. */
interface FormPage {
  formRules: Record<string, Rule>
  readRecord?(): Promise<Form | undefined>
  saveRecord(form: Form): Promise<Body>
  /** What is said at the end (else the backend's own words), and how many pages lead back after how long. */
  formEnd?: { text?: string; delay?: number; back?: number }
}

/** Loads a record once, checks it in the order of the rules, saves it once, says so and goes back. */
export const recordFormMixin = defineComponent({
  inject: ['page'],
  data: () => ({ form: {} as Form, formReady: false, formBusy: false }),
  async created() {
    const { readRecord } = this as unknown as FormPage
    const record = await readRecord?.().catch(() => undefined)
    // Typing may have begun already; it wins over the record.
    if (record) this.form = { ...record, ...this.form }
    this.formReady = true
  },
  methods: {
    async submitForm() {
      const {
        formRules,
        saveRecord,
        formEnd: { text, delay = 1000, back = 1 } = {},
        page,
      } = this as unknown as FormPage & { page: Page }
      if (!this.formReady || this.formBusy || !this.$mUtils.validateForm(this.form, formRules)) return
      this.formBusy = true
      const answer = await saveRecord(this.form).catch((refusal: Body) => refusal)
      if (!succeeded(answer)) {
        this.formBusy = false
        return tellFailure(answer)
      }
      void toast(text ?? (answer.message || answer.msg))
      const leaving = setTimeout(() => navigateBack(back), delay)
      page.onEnd(() => clearTimeout(leaving))
    },
  },
})
