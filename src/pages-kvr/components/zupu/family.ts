import type { FamilyMember } from 'contract/kvr/family-books'

/** A member of the family tree. Spouses are only names. */
export interface Relative {
  id: string
  name: string
  sex: '男' | '女'
  generation: number
  spouses: string[]
  children: Relative[]
}

const spousesOf = (names?: string | null) => (names ?? '').split(',').filter((name) => name.trim())

/** Returns the first ancestor with all descendants. */
export const treeOf = (members?: FamilyMember[] | null): Relative | undefined => members?.map(relativeOf)[0]
const relativeOf = ({ id, name, sex, generation, spouseName, children }: FamilyMember): Relative => ({
  id,
  name,
  sex,
  generation: Number(generation),
  spouses: spousesOf(spouseName),
  children: (children ?? []).map(relativeOf),
})

/** A box in the tree: a member or, if `spouseIndex` is set, one of the member's spouses. */
export interface TreeBox {
  key: string
  relative: Relative
  spouseIndex?: number
  name: string
  isMale: boolean
  x: number
  y: number
}

export const BOX_SIZE = { width: 43, height: 101 }
const SPOUSE_GAP = 16
const BRANCH_MARGIN = 7
const GENERATION_GAP = 44

const widthOf = ({ spouses }: Relative) => BOX_SIZE.width + spouses.length * (BOX_SIZE.width + SPOUSE_GAP)

/** Returns the positions of all boxes, and the lines as an SVG path. Parents are centred above their children. */
export function layOutTree(firstAncestor: Relative) {
  const branchWidths = new Map<Relative, number>()
  function branchWidth(relative: Relative): number {
    const childrenWidth = relative.children.reduce((sum, child) => sum + branchWidth(child), 0)
    const width = Math.max(widthOf(relative) + 2 * BRANCH_MARGIN, childrenWidth)
    branchWidths.set(relative, width)
    return width
  }
  const width = branchWidth(firstAncestor)
  const boxes: TreeBox[] = []
  const lines: string[] = []
  let height = 0

  /** Returns the x position where the line from the parents ends. */
  function addBranch(relative: Relative, left: number, y: number): number {
    const { id, name, sex, spouses, children } = relative
    const width = branchWidths.get(relative)!
    const middle = left + width / 2
    const x = middle - widthOf(relative) / 2
    const isMale = sex === '男'
    boxes.push({ key: id, relative, name, isMale, x, y })
    spouses.forEach((name, spouseIndex) => {
      const at = x + (spouseIndex + 1) * (BOX_SIZE.width + SPOUSE_GAP)
      boxes.push({ key: `${id}-${spouseIndex}`, relative, spouseIndex, name, isMale: !isMale, x: at, y })
      lines.push(`M${at - SPOUSE_GAP} ${y + BOX_SIZE.height / 2}h${SPOUSE_GAP}`)
    })
    height = Math.max(height, y + BOX_SIZE.height)
    if (children.length) {
      const childrenY = y + BOX_SIZE.height + GENERATION_GAP
      let next = middle - children.reduce((sum, child) => sum + branchWidths.get(child)!, 0) / 2
      const childCentres = children.map((child) => {
        const centre = addBranch(child, next, childrenY)
        next += branchWidths.get(child)!
        return centre
      })
      const siblingsY = childrenY - GENERATION_GAP / 2
      // With an odd number of spouses, the line starts between two boxes, otherwise below a box.
      lines.push(`M${middle} ${spouses.length % 2 ? y + BOX_SIZE.height / 2 : y + BOX_SIZE.height}V${siblingsY}`)
      lines.push(`M${Math.min(middle, ...childCentres)} ${siblingsY}H${Math.max(middle, ...childCentres)}`)
      for (const centre of childCentres) lines.push(`M${centre} ${siblingsY}V${childrenY}`)
    }
    return x + BOX_SIZE.width / 2
  }
  addBranch(firstAncestor, 0, 0)
  return { width, height, boxes, lines: lines.join('') }
}
