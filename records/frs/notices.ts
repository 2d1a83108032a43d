export interface BusinessNotice {
  id: string
  title: string
  content: string
  /** "2026-12-23 09:05:00" */
  createTime: string
}
