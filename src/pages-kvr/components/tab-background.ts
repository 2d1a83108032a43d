import type { FamilyStyle } from 'contract/kvr/settings'
import { defineComponent } from 'vue'
import { userId } from '@/common/session'

/** Mixin for the background of a tab, from the style that the user has chosen. */
export const tabBackground = (background: 'homeBackground' | 'myBackground') =>
  defineComponent({
    data: () => ({ theme: undefined as FamilyStyle | undefined }),
    computed: {
      backgroundStyle(): Record<string, string> {
        const picture = this.theme?.[background]
        return picture ? { backgroundImage: `url(${JSON.stringify(picture)})` } : {}
      },
    },
    methods: {
      async loadBackground() {
        const call = this.$requsetKvr({ url: 'yincang/one', method: 'GET', data: { id: userId('kvr') } })
        const response = await call.catch(() => undefined)
        this.theme = response?.data ?? this.theme
      },
    },
  })
