/*
 * Stores users' family books and the members in them, and returns each book's members as a tree.
 * Routes that take an id pass it through `requireOwn` before they read or change anything. Members
 * are flat rows linked by `parentId`, and `treeOf` nests them on request. Because a member without
 * a reachable parent would never show up in the tree, saving and deleting keep these links intact.
 */
import type { FamilyBook, FamilyMember } from 'contract/kvr/family-books'
import { area, pagination, Refusal, requireOwn, type Data } from '../shared/request/area'
import { validText, validTexts } from '../shared/request/validation'
import { table, type Row } from '../shared/store'

const { route } = area('kvr')

interface Book extends Row, FamilyBook {
  id: string
  personId: string
}
export const familyBooks = table<Book>('familyBooks', 'personId')

interface Member extends Row {
  personId: string
  familyId: string
  name: string
  sex: '男' | '女'
  generation: number
  /** Empty for the first ancestor. */
  parentId: string
  spouseName: string
}
export const familyMembers = table<Member>('familyMembers', 'personId', 'familyId', 'parentId')

/**
 * Used for both saving and updating, so an update must also send both fields.
 */
function validBook(data: Data) {
  const book = validTexts(data, { name: 10, description: 400 })
  if (!book.name) throw new Refusal('请输入家谱名称')
  if (!book.description) throw new Refusal('请输入家谱简介')
  return book
}
/**
 * Picks the fields one by one, so that `personId` and other columns stay out of the response.
 */
const bookResponse = ({ id, name, description }: Book): FamilyBook => ({ id, name, description })

route('POST userFamily/listPage', ({ me, data }) => ({
  records: familyBooks.find({ personId: me.id }, { newest: true, ...pagination(data) }).map(bookResponse),
}))
route('GET userFamily/queryById', ({ me, data }) => bookResponse(requireOwn(familyBooks, data.id, me)))
route('POST userFamily/save', ({ me, data }) => {
  const { id } = familyBooks.add({ ...validBook(data), personId: me.id })
  return { id }
})
route('POST userFamily/update', ({ me, data }) => {
  familyBooks.change(requireOwn(familyBooks, data.id, me).id, validBook(data))
  return null
})
route('POST userFamily/delete', ({ me, data }) => {
  const { id } = requireOwn(familyBooks, data.id, me)
  // Members are reached through their book, so without this their rows would remain where no route
  // lists them.
  familyMembers.remove({ familyId: id })
  familyBooks.remove({ id })
  return null
})

/** Returns the family tree, starting with the first ancestor. */
function treeOf(familyId: string): FamilyMember[] {
  // One query loads the whole book, and the recursion then only reads this index.
  const childrenByParent: Record<string, Member[]> = {}
  for (const member of familyMembers.find({ familyId })) (childrenByParent[member.parentId] ??= []).push(member)
  // Starts at the key '', which holds the first ancestor. The recursion ends because a parent must
  // exist before its children and `parentId` is never changed afterwards.
  const childrenOf = (id: string): FamilyMember[] =>
    (childrenByParent[id] ?? []).map(({ personId: _, createdAt: __, ...member }) => ({
      ...member,
      parentId: member.parentId || '0',
      children: childrenOf(member.id),
    }))
  return childrenOf('')
}
route('POST userFamilyMember/queryFamilyMemberTree', ({ me, data }) =>
  treeOf(requireOwn(familyBooks, data.familyId, me).id),
)

function validName(data: Data) {
  const name = validText(data.name, 20)
  if (!name) throw new Refusal('请输入姓名')
  return name
}

route('POST userFamilyMember/save', ({ me, data }) => {
  const { id: familyId } = requireOwn(familyBooks, data.familyId, me)
  // Missing, empty and '0' ids all mean a first ancestor. '0' is also what `treeOf` sends as the
  // parent of that member.
  const parent = Number(data.parentId) ? requireOwn(familyMembers, data.parentId, me) : undefined
  // The caller may own several books. A parent from another one would leave the new member outside
  // both trees.
  if (parent && parent.familyId !== familyId) throw new Refusal('该成员不在此家谱中')
  const member = familyMembers.add({
    personId: me.id,
    familyId,
    name: validName(data),
    sex: data.sex === '女' ? '女' : '男',
    generation: parent ? parent.generation + 1 : 0,
    parentId: parent?.id ?? '',
    spouseName: '',
  })
  // Another phone may have added a first ancestor at the same time.
  if (!parent && familyMembers.count({ familyId, parentId: '' }) > 1) throw new Refusal('该家谱已有始祖')
  return { id: member.id, name: member.name, sex: member.sex }
})

const MAX_SPOUSES = 20
route('POST userFamilyMember/update', ({ me, data }) => {
  const { id } = requireOwn(familyMembers, data.id, me)
  // A request without `spouseName` renames the member. An empty `spouseName` is different: it
  // clears the spouses.
  if (data.spouseName === undefined) {
    familyMembers.change(id, { name: validName(data) })
    return null
  }
  const spouses = String(data.spouseName ?? '')
    .split(',')
    .map((name) => validText(name, 20))
    .filter(Boolean)
  // Empty names are already filtered out, so they don't count towards the limit.
  if (spouses.length > MAX_SPOUSES) throw new Refusal(`配偶最多${MAX_SPOUSES}位`)
  familyMembers.change(id, { spouseName: spouses.join(',') })
  return null
})

route('POST userFamilyMember/delete', ({ me, data }) => {
  const { id, parentId, familyId } = requireOwn(familyMembers, data.id, me)
  // Deleting the first ancestor deletes all members of the book. Anyone else must have no
  // children, as these would lose their place in the tree.
  if (!parentId) familyMembers.remove({ familyId })
  else if (familyMembers.count({ parentId: id })) throw new Refusal('请先删除该成员的子女')
  else familyMembers.remove({ id })
  return null
})
