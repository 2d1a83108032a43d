/** Province, city and district. The city of a municipality such as Beijing has the same name as the province. */
export type RegionNames = [province: string, city: string, district: string]

const ETHNIC_GROUPS =
  /(?<=..)(?:(?:各|回|满|苗|侗|瑶|黎|畲|彝|藏|羌|白|傣|佤|壮|水|怒|土|土家|布依|朝鲜|蒙古|哈萨克|撒拉|保安|东乡|裕固|达斡尔|哈尼|拉祜|布朗|纳西|景颇|傈僳|独龙|普米|仡佬|仫佬|毛南)族|维吾尔|蒙古|哈萨克|柯尔克孜|塔吉克|锡伯)+$/
/** Shortens the names of development zones, as people do. */
const shortenZones = (text: string) =>
  text.replace(/高新技术(?:产业)?(?:开发区|园区)/g, '高新区').replace(/经济(?:技术)?开发区/g, '经开区')

interface Names {
  /** The official name and similar ones, such as "临夏州" for "临夏回族自治州". */
  full: string[]
  /** What can also be a part of another name, such as "苏州" for "苏州市". */
  short: string
}
const known = new Map<string, Names>()
function namesOf(name: string, city = ''): Names {
  const key = `${city} ${name}`
  const names = known.get(key) ?? findNames(name, city)
  known.set(key, names)
  return names
}
function findNames(name: string, city: string): Names {
  const stem = name.replace(/(?:特别行政区|自治[区州县旗]|地区|林区|街道|(?<=..)新区|[省市区县旗盟镇乡])$/, '')
  const short = stem.replace(ETHNIC_GROUPS, '').replace(/(?<=..)族$/, '')
  const full = [name, shortenZones(name)]
  if (/自治[州县旗]$/.test(name)) full.push(short + name.at(-1))
  // "工业园区" for "苏州工业园区"
  const cityName = city && namesOf(city).short
  if (cityName && name.length > cityName.length + 1 && name.includes(cityName))
    full.push(shortenZones(name.split(cityName)[1].replace(/^市/, '')))
  return { full: full.filter((form) => form.length > 1), short: short.length > 1 ? short : name }
}

/** Matches what follows a region's name in "南京东路", "中山公园" or "上海花园", which can be anywhere. */
const OTHER_NAME =
  /^(?:[东南西北中上下前后]?[一二三四五]?(?:路|街|大街|道|大道|巷|弄|里(?!水)|胡同)|[湖河江湾](?=[\d东南西北大小景畔边岸路]|$)|门(?!头)|陵(?![水川城])|城(?=[\dA-Z东南西北一二三]|$)|公园|广场|花园|花苑|雅苑|苑|公馆|小区|大厦|饭店|酒店|宾馆|医院)/
const startsWithShortName = (text: string, short: string) =>
  text.startsWith(short) && !OTHER_NAME.test(text.slice(short.length))

/** Names that many cities have, so that they only count together with one. */
const COMMON_NAME = /^(?:高新区|经开区|开发区|工业园区|新区)$|[镇乡道]$/

const PROVINCE = 1
const SHORT_DISTRICT = 2
export const DISTRICT = 4
export const CITY = 8
/** Returns an address in the form that `regionMatch` expects. */
export const comparable = (address: string) => shortenZones(address.replace(/[\s,，、。:：·]/g, ''))
/**
 * Returns which of these regions an address names, as a sum of the constants above: the higher, the more likely it lies
 * there. Short names of districts only count together with the city, or if the address is known to be in that city.
 */
export function regionMatch(address: string, [province, city, district]: RegionNames, isInCity = false): number {
  let rest = address
  function takeFullName({ full }: Names) {
    for (const name of full) {
      const start = rest.indexOf(name)
      // Names such as "和县" are also a part of others.
      if (start < 0 || (start > 0 && name.length < 3)) continue
      rest = rest.slice(start + name.length)
      return true
    }
    return false
  }
  function takeShortName({ short }: Names, notBefore?: RegExp) {
    if (!startsWithShortName(rest, short) || notBefore?.test(rest.slice(short.length))) return false
    rest = rest.slice(short.length)
    return true
  }
  const hasProvince = takeFullName(namesOf(province)) || takeShortName(namesOf(province), /^[市县区旗州]/)
  const hasCity =
    city === province
      ? hasProvince
      : takeFullName(namesOf(city)) ||
        ((city !== district || hasProvince) && takeShortName(namesOf(city), /^[市县区旗]/))
  const names = namesOf(district, city)
  const mayBeHere = hasCity || isInCity
  const hasDistrict = takeFullName(
    mayBeHere ? names : { ...names, full: names.full.filter((name) => !COMMON_NAME.test(name)) },
  )
  const hasShortDistrict = !hasDistrict && mayBeHere && takeShortName(names)
  return (
    (hasProvince ? PROVINCE : 0) +
    (hasCity ? CITY : 0) +
    (hasDistrict ? DISTRICT : 0) +
    (hasShortDistrict ? SHORT_DISTRICT : 0)
  )
}

/** Matches what follows "苏州" in "苏州人民路", but not in "苏州大学". */
const STREET = /^(?:[\s,，、]|[^\d\s市县区旗州]{2,6}?(?:路|街|大道|巷|镇|乡|村|新区))/

/** Removes the names of the region from the start of an address. */
export function streetIn(address: string, names: RegionNames): string {
  let street = address.trim()
  names.forEach((name, level) => {
    const { full, short } = namesOf(name, names[1])
    const inner = names.slice(level + 1).map((name) => namesOf(name, names[1]))
    const rest = street.slice(short.length)
    // In "徐州市场" (market) and "徐州市区" (centre), "市" belongs to the next word.
    const start = full.find((form) => street.startsWith(form) && !/^[场区]/.test(street.slice(form.length)))
    if (start) street = street.slice(start.length)
    else if (
      startsWithShortName(street, short) &&
      (STREET.test(rest) || inner.some(({ full, short }) => [...full, short].some((form) => rest.startsWith(form))))
    )
      street = rest
    street = street.replace(/^[\s,，、]+/, '')
  })
  return street
}
/** Puts the names of the region in front of an address, unless it begins with them. */
export const withRegion = (address: string, names: RegionNames) =>
  [...new Set(names)].join('') + streetIn(address, names)
