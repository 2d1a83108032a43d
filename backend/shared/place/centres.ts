import { distanceInKm, roundToCentre, type Position } from 'records/positions'
import districtCentres from './district-centres.json' with { type: 'json' }

/** Centres of cities whose districts aren't in the file. */
const cityCentres = {
  460300: [112.34, 16.83],
  710100: [121.55, 25.05],
  710200: [120.31, 22.62],
  710300: [120.2, 23],
  710400: [120.68, 24.15],
  710500: [118.32, 24.43],
  710600: [120.69, 23.91],
  710700: [121.74, 25.13],
  710800: [120.97, 24.8],
  710900: [120.45, 23.48],
  711100: [121.46, 25.01],
  711200: [121.75, 24.75],
  711300: [121.01, 24.84],
  711400: [121.3, 24.99],
  711500: [120.82, 24.56],
  711700: [120.54, 24.08],
  711900: [120.33, 23.46],
  712100: [120.54, 23.71],
  712400: [120.49, 22.67],
  712500: [121.14, 22.76],
  712600: [121.6, 23.98],
  712700: [119.57, 23.57],
  712800: [119.95, 26.15],
  810100: [114.18, 22.27],
  810200: [114.18, 22.32],
  810300: [114.13, 22.42],
  820100: [113.55, 22.2],
  820200: [113.56, 22.15],
}
/** Longitudes and latitudes by six-digit code. */
const centres: Record<string, number[]> = { ...districtCentres, ...cityCentres }

/** Returns the centre of a district. Without one, returns the mean of its city's. */
export function centreOf(code: string): Position {
  const known = centres[code] ? [code] : Object.keys(centres).filter((other) => other.startsWith(code.slice(0, 4)))
  const mean = (axis: 0 | 1) =>
    roundToCentre(known.reduce((sum, other) => sum + centres[other][axis], 0) / known.length)
  return { longitude: mean(0), latitude: mean(1) }
}

/** Returns how far the centres of a city's districts are from a place, at most, in km. */
export function distanceToEdge(place: Position, city: string): number {
  const inCity = Object.keys(centres).filter((code) => code.startsWith(city.slice(0, 4)))
  return Math.max(...inCity.map((code) => distanceInKm(place, centreOf(code))))
}

/** Returns the code of the district whose centre is nearest. */
export function nearestDistrict({ latitude, longitude }: Position): string {
  const squeeze = Math.cos((latitude * Math.PI) / 180)
  let nearest = { code: '', distance: Infinity }
  for (const code in centres) {
    const [east, north] = centres[code]
    const distance = (north - latitude) ** 2 + ((east - longitude) * squeeze) ** 2
    if (distance < nearest.distance) nearest = { code, distance }
  }
  return nearest.code
}
