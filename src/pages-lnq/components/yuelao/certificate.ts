type Certificate = { certUrl?: string | null } | null
/** Returns an empty string until the certificate is issued. Some backends return a list. */
export function certificateUrl(data: Certificate | Certificate[]): string {
  const certificate = Array.isArray(data) ? data[0] : data
  return certificate?.certUrl ?? ''
}
