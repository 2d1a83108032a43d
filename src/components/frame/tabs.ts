import { markRaw } from 'vue'
import { reLaunch } from '@/platform/navigation'
import type { FrameTab } from './tab-frame.vue'

/** Each tab has the icon of its place: the first one `1`, and `11` while it is in front. */
export const withIcons = (icon: (name: string) => string, tabs: Omit<FrameTab, 'icon' | 'activeIcon'>[]): FrameTab[] =>
  tabs.map((tab, index) => ({
    ...tab,
    page: markRaw(tab.page),
    icon: icon(`${index + 1}`),
    activeIcon: icon(`${index + 1}${index + 1}`),
  }))

/** The phone's own way back from a mini-app leads to the planets at once, without a flight. */
export function backToPlanets() {
  void reLaunch('/pages/tabbar/home')
  return true
}
