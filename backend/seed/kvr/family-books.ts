/*
 * Stores two family trees, owned by users 1 and 15, by walking nested tuples from the first
 * ancestor down. A parent is added before its children, because each child's record carries the id
 * that the parent's `add` returned.
 */
import { familyBooks, familyMembers } from '../../kvr/family-books'
import { seed } from '../../shared/store/seeds'
import { seededPerson } from '../people'

/** A person with their spouses and children. "*" marks a daughter. */
type Branch = [name: string, spouses?: string, children?: Branch[]]

const lin: Branch = [
  '林德茂',
  '陈淑贞',
  [
    [
      '林承宗',
      '黄玉兰',
      [
        [
          '林启文',
          '周慧如',
          [
            ['林志远', '许曼云', [['林知微*'], ['林知远']]],
            ['林志芳*', '郑家明'],
          ],
        ],
        ['林启秀*', '何广生', [['何以安', '陆清']]],
      ],
    ],
    [
      '林承业',
      '吴秀英,沈月娥',
      [
        ['林启明', '赵兰芝', [['林志强', '顾晓燕', [['林知夏*']]]]],
        ['林启华', '叶素珍', [['林志诚', '唐雨晴']]],
      ],
    ],
    ['林承慧*', '方鹤年'],
  ],
]
const huang: Branch = ['黄守正', '林婉娘', [['黄宗岳', '蔡美珠', [['黄立诚'], ['黄立言*']]], ['黄宗岱']]]

const books = [
  {
    owner: 1,
    name: '林',
    description:
      '先祖德茂公，清末自福建莆田北上，在苏州平江路开一间小小的茶叶铺，从此落户江南。\n\n公一生勤俭，常对儿孙说：“做人如做茶，火候到了，香气自来。”承宗公办学，承业公守店，两房相扶，至今已历五代。\n\n家训：孝亲敬长，读书明理，诚信待人，量力助邻。\n\n谨录世系于后，愿子孙知其所自，常念其恩。',
    first: lin,
  },
  {
    owner: 15,
    name: '黄',
    description: '江夏黄氏，迁居福州已逾百年。\n谱成于宗岳之手，以待后人续写。',
    first: huang,
  },
]

seed(() => {
  for (const { owner, first, ...book } of books) {
    const personId = seededPerson(owner).id
    const { id: familyId } = familyBooks.add({ ...book, personId })
    // In `lin`, "林知微*" is four levels below 林德茂, so she is stored as 林知微 with sex 女 and generation
    // 4. Several spouses stay one comma-separated string.
    const addBranch = ([name, spouseName = '', children = []]: Branch, parentId: string, generation: number) => {
      const sex = name.endsWith('*') ? '女' : '男'
      // Without `as const`, `sex` would widen to a plain string.
      const member = { personId, familyId, name: name.replace('*', ''), sex, generation, parentId, spouseName } as const
      const { id } = familyMembers.add(member)
      for (const child of children) addBranch(child, id, generation + 1)
    }
    // The first ancestor has no parent, which an empty `parentId` expresses.
    addBranch(first, '', 0)
  }
})
