/** Throws if a draft was published elsewhere in the meantime. Called before it is saved as a draft again. */
export async function requireStillDraft(wasDraft: boolean, isDraft: () => Promise<boolean>) {
  if (wasDraft && !(await isDraft())) throw { msg: '已在别处发布，没有改回草稿；要更新内容，请点“发布”' }
}
