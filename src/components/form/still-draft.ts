/**
 * Before a record is kept as a draft: an editor that was opened on one takes nothing down that was published on another
 * phone meanwhile.
 */
export async function demandStillDraft(wasDraft: boolean, isDraft: () => Promise<boolean>) {
  if (wasDraft && !(await isDraft())) throw { msg: '已在别处发布，没有改回草稿；要更新内容，请点“发布”' }
}
