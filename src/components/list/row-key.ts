/** Identifies a row in its list. Rows of different types may share an id. */
export const rowKey = ({ id, type = '' }: { id?: unknown; type?: unknown }, index?: number) =>
  id ? `${String(type)} ${String(id)}` : index
