type Certificate = { certUrl?: string | null } | null
/** The URL of a certificate's picture; empty until it is issued. Uses the first of several. */
export function certificateIn(data: Certificate | Certificate[]): string {
  const certificate = Array.isArray(data) ? data[0] : data
  return certificate?.certUrl ?? ''
}
