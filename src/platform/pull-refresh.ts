import type { Component } from 'vue'

let component: Component | undefined

/** Loaded before the first page that needs it, which would be empty otherwise. */
export const pullRefresh = () => component
export async function loadPullRefresh() {
  const [{ PullRefresh }] = await Promise.all([
    import('vant/es/pull-refresh'),
    import('vant/es/pull-refresh/style/index'),
  ])
  component = PullRefresh
}
