import type { Component } from 'vue'

let component: Component | undefined

/** The component that reloads a page when it is pulled down, or `undefined` before `loadPullRefresh` has loaded it. */
export const pullRefresh = () => component
export async function loadPullRefresh() {
  const [{ PullRefresh }] = await Promise.all([
    import('vant/es/pull-refresh'),
    import('vant/es/pull-refresh/style/index'),
  ])
  component = PullRefresh
}
