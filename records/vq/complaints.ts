/** What a member has complained about. */
export interface Complaint {
  id: string
  /** The person or the enterprise. */
  beiComplaintRen: string
  content: string
  /** Joined by commas. */
  img: string
}
