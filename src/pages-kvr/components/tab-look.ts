import { defineComponent } from 'vue'
import { userId } from '@/common/session'

/** The background that the user has chosen for the tabs; until it is known, and without one, the tab's own. */
export const tabLook = defineComponent({
  data: () => ({ background: '' }),
  computed: {
    look(): Record<string, string> {
      return this.background ? { backgroundImage: `url("${encodeURI(this.background)}")` } : {}
    },
  },
  methods: {
    async loadLook() {
      const call = this.$requsetKvr({ url: 'yincang/one', method: 'GET', data: { id: userId('kvr') } })
      const answer = await call.catch(() => undefined)
      this.background = answer?.data?.homeBackground ?? this.background
    },
  },
})
