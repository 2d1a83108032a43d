import { markRaw, type Component } from 'vue'
import type { FrameTab } from '@/components/frame/tab-frame.vue'

/** A tab of a workspace, by the number of its picture. */
export const workspaceTab = (
  number: number,
  name: string,
  text: string,
  page: Component,
  props?: object,
): FrameTab => ({
  name,
  text,
  props,
  page: markRaw(page),
  icon: `/pages-frs/static/guanli/${number}.png`,
  activeIcon: `/pages-frs/static/guanli/${number}${number}.png`,
})
