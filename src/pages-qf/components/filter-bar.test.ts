/*
 * Mounts the filter bar in a small host page and follows one choice through three levels of
 * options, checking both the value passed to `v-model` and the bar's text.
 */
import { expect, test, vi } from 'vitest'
import { defineComponent } from 'vue'
import { openComponent } from '../../../test/component'
import { flush, tap } from '../../../test/app'
import filterBar, { type ActiveFilters } from './filter-bar.vue'

const illnesses = ['高血压', '冠心病'].map((name) => ({ id: name, name }))
const departments = [{ id: 1, name: '内科', children: [{ id: 11, name: '心内科', children: illnesses }] }]

test('a filter opens a panel, shows the path to the choice, and is cleared by a second tap', async () => {
  // Watches the model, so the number of calls is the number of changes.
  const onChange = vi.fn()
  const page = defineComponent({
    components: { filterBar },
    data: () => ({
      filterValues: {} as ActiveFilters,
      filters: [
        { name: 'city', text: '全国', load: async () => [] },
        { name: 'illness', text: '疾病', load: async () => departments },
      ],
    }),
    watch: { filterValues: onChange },
    template: '<filter-bar v-model="filterValues" :filters="filters" />',
  })
  await openComponent(page)
  await tap('疾病')
  await tap('高血压')
  const path = [
    { id: 1, name: '内科' },
    { id: 11, name: '心内科' },
    { id: '高血压', name: '高血压' },
  ]
  expect(onChange.mock.lastCall![0]).toEqual({ illness: path })
  await flush(400)
  // Only the last step of the path is shown. The untouched city filter keeps its own text, 全国.
  expect(document.querySelector('.van-dropdown-menu__bar')!.textContent).toBe('全国高血压')
  await tap('高血压')
  // The first tap after the choice changes nothing; only the next one removes it.
  expect(onChange).toHaveBeenCalledOnce()
  await tap('高血压')
  expect(onChange.mock.lastCall![0].illness).toBeUndefined()
})
