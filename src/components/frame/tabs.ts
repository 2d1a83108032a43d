import { markRaw } from 'vue'
import { reLaunch } from '@/platform/navigation'
import type { FrameTab } from './tab-frame.vue'

/** Adds icons that are named by position: "1" for the first tab, and "11" while it is active. */
export const withIcons = (icon: (name: string) => string, tabs: Omit<FrameTab, 'icon' | 'activeIcon'>[]): FrameTab[] =>
  tabs.map((tab, index) => ({
    ...tab,
    page: markRaw(tab.page),
    icon: icon(`${index + 1}`),
    activeIcon: icon(`${index + 1}${index + 1}`),
  }))

/** Handles the back button on a mini-app's tabs. Opens the host app's home tab instead of the previous page. */
export function backToPlanets() {
  void reLaunch('/pages/tabbar/home')
  return true
}
