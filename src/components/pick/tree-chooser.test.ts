/*
 * Goes through the chooser page once, from a failed load to the confirmed choice, with a limit of
 * two per branch.
 */
import { expect, test, vi } from 'vitest'
import { defineComponent } from 'vue'
import { openComponent } from '../../../test/component'
import { screenText, tap } from '../../../test/app'
import chooserPage from './chooser-page.vue'
import type { TreeNode } from './tree'

const illnesses = (...names: string[]) => names.map((name) => ({ id: name, name }))
/**
 * Covers a nested branch, an empty one and one that loads its children when opened.
 */
const departments = (): TreeNode[] => [
  { id: 1, name: '内科', children: [{ id: 11, name: '心内科', children: illnesses('高血压', '冠心病', '心衰') }] },
  { id: 2, name: '外科', children: [] },
  { id: 3, name: '儿科', children: async () => illnesses('哮喘', '湿疹') },
]

test('the limit applies to each branch, and the choice is returned by branches', async () => {
  const confirmed = vi.fn()
  const page = defineComponent({
    components: { chooserPage },
    data: () => ({ chosen: illnesses('湿疹') as TreeNode[] }),
    methods: { load: vi.fn().mockRejectedValueOnce({}).mockResolvedValue(departments()), confirmed },
    template: '<chooser-page v-model="chosen" title="疾病" :load="load" :max-per-branch="2" @confirm="confirmed" />',
  })
  await openComponent(page)
  await tap('重新加载')
  // The third illness exceeds the limit of its branch, so it is refused with a note.
  for (const name of ['冠心病', '高血压', '心衰']) await tap(name)
  expect(screenText()).toContain('每个分类最多选2个')
  await tap('外科')
  expect(screenText()).toContain('暂无')
  await tap('儿科')
  await tap('哮喘')
  await tap('移除冠心病')
  await tap('确定')
  // "湿疹" was chosen before its branch was loaded and is still found there. It follows "哮喘" because
  // the tree's order counts, not the order of choosing. The empty branch is left out.
  expect(confirmed).toHaveBeenCalledExactlyOnceWith([
    { id: 1, name: '内科', children: [{ id: 11, name: '心内科', children: illnesses('高血压') }] },
    { id: 3, name: '儿科', children: illnesses('哮喘', '湿疹') },
  ])
})
