import type { FamilyStyle } from 'contract/kvr/settings'
import { defineComponent } from 'vue'
import { userId } from '@/common/session'

/** The background that the user has chosen for the tabs; by default the tab's own. */
export const tabLook = (background: 'homeBackground' | 'myBackground') =>
  defineComponent({
    data: () => ({ style: undefined as FamilyStyle | undefined }),
    computed: {
      look(): Record<string, string> {
        const picture = this.style?.[background]
        return picture ? { backgroundImage: `url(${JSON.stringify(picture)})` } : {}
      },
    },
    methods: {
      async loadLook() {
        const call = this.$requsetKvr({ url: 'yincang/one', method: 'GET', data: { id: userId('kvr') } })
        const response = await call.catch(() => undefined)
        this.style = response?.data ?? this.style
      },
    },
  })
