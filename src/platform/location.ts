import { permissionState } from './permissions'

export interface Position {
  latitude: number
  longitude: number
}

const AXIS = 6378245
const ECCENTRICITY = 0.00669342162296594323

/** Converts a satellite position (WGS-84) to the one of Chinese maps (GCJ-02), which backends expect. */
export function toMapPosition({ latitude, longitude }: Position): Position {
  if (longitude < 72.004 || longitude > 137.8347 || latitude < 0.8293 || latitude > 55.8271)
    return { latitude, longitude }
  const [x, y] = [longitude - 105, latitude - 35]
  const wave = (value: number) => Math.sin(value * Math.PI)
  const ripple = (20 * wave(6 * x) + 20 * wave(2 * x)) * (2 / 3)
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * Math.sqrt(Math.abs(x)) +
    ripple +
    ((20 * wave(y) + 40 * wave(y / 3)) * 2) / 3 +
    ((160 * wave(y / 12) + 320 * wave(y / 30)) * 2) / 3
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * Math.sqrt(Math.abs(x)) +
    ripple +
    ((20 * wave(x) + 40 * wave(x / 3)) * 2) / 3 +
    ((150 * wave(x / 12) + 300 * wave(x / 30)) * 2) / 3
  const angle = (latitude / 180) * Math.PI
  const bend = 1 - ECCENTRICITY * Math.sin(angle) ** 2
  return {
    latitude: latitude + (north * 180) / (((AXIS * (1 - ECCENTRICITY)) / (bend * Math.sqrt(bend))) * Math.PI),
    longitude: longitude + (east * 180) / ((AXIS / Math.sqrt(bend)) * Math.cos(angle) * Math.PI),
  }
}

const OPTIONS: PositionOptions = { maximumAge: 60_000, timeout: 8000 }
/** How long to wait if the user never answers the phone's question about the location. */
const QUESTION_TIMEOUT_MS = 30_000

/** Returns the phone's position, unless it is unknown or the user has denied the permission. */
export function getPosition(): Promise<Position | undefined> {
  return new Promise((resolve) => {
    const onError = () => resolve(undefined)
    if (!navigator.geolocation || permissionState('location') === 'denied') return onError()
    // `timeout` only starts after the answer.
    setTimeout(onError, QUESTION_TIMEOUT_MS)
    const onPosition = ({ coords }: GeolocationPosition) => resolve(toMapPosition(coords))
    navigator.geolocation.getCurrentPosition(onPosition, onError, OPTIONS)
  })
}

function openMapPage(path: string, parameters: Record<string, string>) {
  window.open(`https://uri.amap.com/${path}?${new URLSearchParams(parameters)}`, '_blank', 'noopener')
}
export const openMap = ({ latitude, longitude, name }: Position & { name: string }) =>
  openMapPage('marker', { position: `${longitude},${latitude}`, name })
export const searchMap = (keyword: string) => openMapPage('search', { keyword })
