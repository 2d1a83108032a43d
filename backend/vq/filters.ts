/*
 * Offers the filters for job positions and turns a selection back into search conditions. `lists`
 * holds the choices, and `items` gives each an id made of its list and index, such as `40-2`.
 * `filtersOf` takes these ids apart again, so both sides depend on the order of the lists:
 * inserting a choice in the middle would change the meaning of ids that apps already hold.
 */
import { area, Reply } from '../shared/request/area'
import { between, anyOf, oneOf } from '../shared/store'
import { categoryGroups } from './position-categories'

const { publicRoute } = area('vq')

const [EDUCATION, EXPERIENCE, SIZE, SALARY, INDUSTRY] = ['1', '14', '30', '40', '50']
const lists: Record<string, string[]> = {
  [EDUCATION]: ['学历不限', '初中及以下', '中专/中技', '高中', '大专', '本科', '硕士', '博士'],
  [EXPERIENCE]: ['经验不限', '在校/应届', '1年以内', '1-3年', '3-5年', '5-10年', '10年以上'],
  [SIZE]: ['0-20人', '20-99人', '100-499人', '500-999人', '1000人以上'],
  [SALARY]: ['3千以下', '3千-5千', '5千-8千', '8千-1.2万', '1.2万-2万', '2万以上'],
  [INDUSTRY]: categoryGroups.map(({ name }) => name),
}
/**
 * Limits of the salary choices, one more than there are texts. Choice 2, 5千-8千, runs from 5000 to
 * 7999, as the next limit belongs to the next choice.
 */
const SALARIES = [0, 3000, 5000, 8000, 12_000, 20_000, 1_000_000]
/**
 * Compares with the very texts that the filters search for, so an accepted value can be found by
 * them.
 */
export const isChoice = (list: 'education' | 'experience', content: unknown) =>
  lists[list === 'education' ? EDUCATION : EXPERIENCE].includes(String(content))

const items = (list: string) => lists[list].map((content, index) => ({ id: `${list}-${index}`, content }))
publicRoute('POST shaiXuan/selectBySId', ({ data }) =>
  Object.hasOwn(lists, String(data.id)) ? items(String(data.id)) : [],
)

const groups = [
  { title: '薪资待遇', name: '薪资待遇', list: SALARY },
  { title: '经验要求', name: '经验要求', list: EXPERIENCE },
  { title: '学历要求', name: '学历要求', list: EDUCATION },
  { title: '行业要求', name: '行业要求', list: INDUSTRY },
]
publicRoute('GET shaiXuan/selectShaiXuanAll', () => {
  const salaryRanges = groups.map(({ title, name, list }) => ({
    title,
    name,
    salaryRangeList: [{ id: `${list}-all`, content: '全部' }, ...items(list)],
  }))
  return new Reply('操作成功', null, { salaryRanges })
})

const MAX_SELECTED = 200
/** Returns the search conditions for positions from the ids of the selected filters. */
export function filtersOf(selection: unknown) {
  // Anything but an array counts as no selection. The cut comes before the copying, so a huge
  // selection costs little.
  const ids = Array.isArray(selection) ? [...new Set(selection.slice(0, MAX_SELECTED).map(String))] : []
  // The hyphen is part of the prefix, so list 1 doesn't pick up ids of list 14. An `all` id yields
  // no index and thus no restriction.
  const indexesIn = (list: string) =>
    ids
      .filter((id) => id.startsWith(`${list}-`))
      .flatMap((id) => (id.endsWith('all') ? [] : Number(id.slice(list.length + 1))))
  const contents = (list: string) => {
    const selected = indexesIn(list).map((index) => lists[list][index])
    return selected.length ? oneOf(selected) : undefined
  }
  const salaries = indexesIn(SALARY).map((index) => between(SALARIES[index], SALARIES[index + 1] - 1))
  // A chosen industry stands for all the categories in its group, while ids without a hyphen are
  // category ids themselves. Both end up in one condition.
  const categories = [
    ...indexesIn(INDUSTRY).flatMap((index) => categoryGroups[index]?.entries.map(({ id }) => id) ?? []),
    ...ids.filter((id) => !id.includes('-')),
  ]
  return {
    minEducation: contents(EDUCATION),
    expRequire: contents(EXPERIENCE),
    salaryLow: salaries.length ? anyOf(...salaries) : undefined,
    postId: categories.length ? oneOf(categories) : undefined,
  }
}
