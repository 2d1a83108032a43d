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

/** The first ancestor with all descendants. */
export const treeOf = (members?: FamilyMember[] | null): Relative | undefined => members?.map(relativeOf)[0]
const relativeOf = ({ id, name, sex, generation, spouseName, children }: FamilyMember): Relative => ({
  id,
  name,
  sex,
  generation: Number(generation),
  spouses: spousesOf(spouseName),
  children: (children ?? []).map(relativeOf),
})

/** A box in the tree: a member or, if `spouse` is set, the spouse at this position of the member's list. */
export interface Place {
  key: string
  relative: Relative
  spouse?: number
  name: string
  isMale: boolean
  x: number
  y: number
}

export const BOX = { width: 43, height: 101 }
const JOIN = 16
const GAP = 7
/** The distance between generations. The line that joins siblings is in the middle. */
const BETWEEN = 44

const widthOf = ({ spouses }: Relative) => BOX.width + spouses.length * (BOX.width + JOIN)

/** Calculates the positions of all boxes, and the lines as an SVG path. Parents are centred above their children. */
export function layOut(first: Relative) {
  const rooms = new Map<Relative, number>()
  function roomOf(relative: Relative): number {
    const below = relative.children.reduce((sum, child) => sum + roomOf(child), 0)
    const room = Math.max(widthOf(relative) + 2 * GAP, below)
    rooms.set(relative, room)
    return room
  }
  const width = roomOf(first)
  const places: Place[] = []
  const lines: string[] = []
  let height = 0

  /** Returns the centre of the member's own box, where the line from above ends. */
  function place(relative: Relative, left: number, y: number): number {
    const { id, name, sex, spouses, children } = relative
    const room = rooms.get(relative)!
    const middle = left + room / 2
    const x = middle - widthOf(relative) / 2
    const isMale = sex === '男'
    places.push({ key: id, relative, name, isMale, x, y })
    spouses.forEach((name, spouse) => {
      const at = x + (spouse + 1) * (BOX.width + JOIN)
      places.push({ key: `${id}-${spouse}`, relative, spouse, name, isMale: !isMale, x: at, y })
      lines.push(`M${at - JOIN} ${y + BOX.height / 2}h${JOIN}`)
    })
    height = Math.max(height, y + BOX.height)
    if (children.length) {
      const below = y + BOX.height + BETWEEN
      let next = middle - children.reduce((sum, child) => sum + rooms.get(child)!, 0) / 2
      const heads = children.map((child) => {
        const head = place(child, next, below)
        next += rooms.get(child)!
        return head
      })
      const joint = below - BETWEEN / 2
      // The line to the children starts in the middle of the group. With an odd number of spouses, that is between two
      // boxes, otherwise at the bottom of a box.
      lines.push(`M${middle} ${spouses.length % 2 ? y + BOX.height / 2 : y + BOX.height}V${joint}`)
      lines.push(`M${Math.min(middle, ...heads)} ${joint}H${Math.max(middle, ...heads)}`)
      for (const head of heads) lines.push(`M${head} ${joint}V${below}`)
    }
    return x + BOX.width / 2
  }
  place(first, 0, 0)
  return { width, height, places, lines: lines.join('') }
}
