/** What has parts is opened, what has none is chosen. */
export interface TreeNode {
  id: string | number
  name: string
  /** Its parts, or what brings them when it is opened for the first time. */
  children?: TreeNode[] | (() => Promise<TreeNode[]>)
}

/** As far as its parts are there. */
export const partsOf = ({ children }: TreeNode) => (Array.isArray(children) ? children : [])

export const leavesOf = (nodes: TreeNode[]): TreeNode[] =>
  nodes.flatMap((node) => (node.children ? leavesOf(partsOf(node)) : [node]))

/** What is left of the tree when only these leaves count, in the tree's own order. */
export function branchesWith(nodes: TreeNode[], chosen: TreeNode[]): TreeNode[] {
  const ids = new Set(chosen.map(({ id }) => String(id)))
  return nodes.flatMap((node) => {
    if (!node.children) return ids.has(String(node.id)) ? [node] : []
    const children = branchesWith(partsOf(node), chosen)
    return children.length ? [{ ...node, children }] : []
  })
}

/** The way from the whole to a part that can be chosen. */
export function pathTo(nodes: TreeNode[], wanted: TreeNode['id']): TreeNode[] | undefined {
  for (const { id, name, children } of nodes) {
    const rest = children ? pathTo(partsOf({ id, name, children }), wanted) : String(id) === String(wanted) && []
    if (rest) return [{ id, name }, ...rest]
  }
}
