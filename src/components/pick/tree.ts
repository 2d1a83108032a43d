/** Something that can be chosen (a leaf), or that has parts. */
export interface TreeNode {
  id: string | number
  name: string
  children?: TreeNode[]
}

export const leavesOf = (nodes: TreeNode[]): TreeNode[] =>
  nodes.flatMap((node) => (node.children ? leavesOf(node.children) : [node]))

/** What is left of the tree when only these leaves count, in the tree's own order. */
export function branchesWith(nodes: TreeNode[], chosen: TreeNode[]): TreeNode[] {
  const ids = new Set(chosen.map(({ id }) => String(id)))
  return nodes.flatMap((node) => {
    if (!node.children) return ids.has(String(node.id)) ? [node] : []
    const children = branchesWith(node.children, chosen)
    return children.length ? [{ ...node, children }] : []
  })
}
