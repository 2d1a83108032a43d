/*
 * Asks for the camera, then opens a full-screen scanner sheet, which is told whether it may use
 * it.
 */
import CodeScanner from './CodeScanner.vue'
import type { CodeKind } from './codes'
import { askPermission } from './permissions'
import { openSheet } from './sheets'

export async function scanCode(kind: CodeKind = 'square'): Promise<string | undefined> {
  const canUseCamera = await askPermission('camera')
  const props = { camera: canUseCamera, kind }
  // Null marks a closed sheet, since `openSheet` can't be dismissed with undefined; callers get
  // undefined.
  return (await openSheet<string | null>(CodeScanner, props, { from: 'full', dismissValue: null })) ?? undefined
}
