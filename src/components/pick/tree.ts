/** A node of a tree. Nodes with children can be opened, others chosen. */
export interface TreeNode {
  id: string | number
  name: string
  /** The children, or a function that loads them when the node is first opened. */
  children?: TreeNode[] | (() => Promise<TreeNode[]>)
  /** Whether an entry is below this node. Used until the children are loaded. */
  contains?: (id: TreeNode['id']) => boolean
}

/** Returns a node's children, or an empty list until they are loaded. */
export const partsOf = ({ children }: TreeNode) => (Array.isArray(children) ? children : [])

export const leavesOf = (nodes: TreeNode[]): TreeNode[] =>
  nodes.flatMap((node) => (node.children ? leavesOf(partsOf(node)) : [node]))

export function branchesWith(nodes: TreeNode[], chosen: TreeNode[]): TreeNode[] {
  const ids = new Set(chosen.map(({ id }) => String(id)))
  return nodes.flatMap((node) => {
    if (!node.children) return ids.has(String(node.id)) ? [node] : []
    const children = branchesWith(partsOf(node), chosen)
    return children.length ? [{ ...node, children }] : []
  })
}

export function pathTo(nodes: TreeNode[], leafId: TreeNode['id']): TreeNode[] | undefined {
  for (const { id, name, children } of nodes) {
    const rest = children ? pathTo(partsOf({ id, name, children }), leafId) : String(id) === String(leafId) && []
    if (rest) return [{ id, name }, ...rest]
  }
}
