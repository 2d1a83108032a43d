/*
 * Checks what a loaded record shows after answers, errors and reloads. `openRecord` hands each
 * request to the test, which settles it with `answer` or `refuse`, so that responses can arrive in
 * any order.
 */
import { expect, test } from 'vitest'
import { defineComponent, h, type Component } from 'vue'
import { flush, screenText, tap } from '../../../test/app'
import { openComponent } from '../../../test/component'
import loadedRecord from './loaded-record.vue'

/** Opens a record on a page with a button to reload it. `requests` contains the requests in order. */
async function openRecord() {
  const requests: { answer(record: unknown): Promise<void>; refuse(error: object): Promise<void> }[] = []
  // The promise stays pending until the test settles it, and each call adds an entry, so
  // `requests[1]` exists only after a reload.
  const load = () =>
    new Promise((resolve, reject) => {
      requests.push({
        answer: (record) => (resolve(record), flush()),
        refuse: (error) => (reject(error), flush()),
      })
    })
  const page = defineComponent({
    methods: {
      reload() {
        void (this.$refs.record as InstanceType<typeof loadedRecord>).reload()
      },
    },
    render() {
      const slots = { default: ({ record }: { record: { name: string } }) => record.name }
      const record = h(loadedRecord as Component, { ref: 'record', load, emptyText: '还没有档案' }, slots)
      return [h('button', { onClick: this.reload }, '刷新'), record]
    },
  })
  await openComponent(page)
  // Removes the label of the page's own button and all whitespace, so that only the record's text
  // remains.
  return { requests, visibleText: () => screenText().replace(/刷新|\s/g, '') }
}

test('an error is shown and can be repeated, and loaded content stays after a later error', async () => {
  const { requests, visibleText } = await openRecord()
  await requests[0].refuse({ code: 500, msg: '档案已封存' })
  expect(visibleText()).toContain('档案已封存')
  await tap('重新加载')
  await requests[1].answer({ name: '小雨' })
  expect(visibleText()).toBe('小雨')
  await tap('刷新')
  // This error has no `code`, unlike the 500 in the next test, after which the record goes away: a
  // failed connection says nothing about the record.
  await requests[2].refuse({ errMsg: 'request:fail' })
  expect(visibleText()).toBe('小雨网络异常，请重试')
})

test("a deleted record disappears, and the backend's message is shown", async () => {
  const { requests, visibleText } = await openRecord()
  await requests[0].answer({ name: '小雨' })
  await tap('刷新')
  await requests[1].refuse({ code: 500, msg: '档案已删除' })
  expect(visibleText()).toBe('档案已删除重新加载')
})

test("responses to outdated requests are ignored, and an empty response isn't an error", async () => {
  const { requests, visibleText } = await openRecord()
  await tap('刷新')
  await requests[1].answer(null)
  // The older request ends last. If it weren't ignored, its record would replace the empty text.
  await requests[0].answer({ name: '旧' })
  expect(visibleText()).toBe('还没有档案')
})
