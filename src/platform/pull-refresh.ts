import type { Component } from 'vue'

let component: Component | undefined

/** What pulls a page down: it comes before the first page that needs it is drawn, which would be white without it. */
export const pullRefresh = () => component
export async function loadPullRefresh() {
  const [{ PullRefresh }] = await Promise.all([
    import('vant/es/pull-refresh'),
    import('vant/es/pull-refresh/style/index'),
  ])
  component = PullRefresh
}
