import type { Component } from 'vue'

let component: Component | undefined

/** The component that reloads a page when it is pulled down. It is loaded before the first page that needs it. */
export const pullRefresh = () => component
export async function loadPullRefresh() {
  const [{ PullRefresh }] = await Promise.all([
    import('vant/es/pull-refresh'),
    import('vant/es/pull-refresh/style/index'),
  ])
  component = PullRefresh
}
