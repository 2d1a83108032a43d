type Certificate = { certUrl?: string | null } | null
/** Where the picture of a certificate lies; empty until one is issued. Of several the first counts. */
export function certificateIn(data: Certificate | Certificate[]): string {
  const certificate = Array.isArray(data) ? data[0] : data
  return certificate?.certUrl ?? ''
}
