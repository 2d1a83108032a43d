type Certificate = { certUrl?: string | null } | null
/** Returns the URL of the certificate's picture, or an empty string until it is issued. */
export function certificateUrl(data: Certificate | Certificate[]): string {
  const certificate = Array.isArray(data) ? data[0] : data
  return certificate?.certUrl ?? ''
}
