const DIGIT = '[\\d０-９]'
const NUMBER = `(?:(?:${DIGIT}|[A-Za-z]){1,5}|[一二三四五六七八九十]{1,3})`
/** Matches "3栋", "第12号楼" or "二单元", but not "三房巷" or "五楼村". */
const PART = `(?:[第负]?${NUMBER}\\s?(?:号楼|栋|幢|座|单元|层|楼|室|房间?|[#＃])|[甲乙丙丁东南西北中](?:单元|座|栋|幢)|${DIGIT}{1,2}门(?=\\s?${DIGIT}))(?![村镇乡街路庄寨巷桥湾屯店沟集])`
const DASH = '\\s?[-－—–/]\\s?'
/** Matches "502" or "2-501" after a number and a dash. Street numbers such as "57-1" don't continue like this. */
const AFTER_DASH = `${DIGIT}{1,4}${DASH}(?:${DIGIT}{3}|${DIGIT}{1,4}${DASH}${DIGIT})`
/** Matches "2-501" or "3-2-501", but not the street number "57-1号". */
const DASHES = `(?:(?<![路街道巷弄线])|(?=${AFTER_DASH}))[A-Za-z]?${DIGIT}{1,4}(?:${DASH}${DIGIT}{1,4}){1,3}(?!${DIGIT}|号)室?`
/** Matches what follows such a part: "501", "四零二" or "西户". */
const REST = `(?:${DIGIT}{2,4}(?!${DIGIT})(?:号房|[室号床户])?|[一二三四五六七八九零〇]{3,4}|[东南西北中左右](?:户|边|侧|手|(?=\\s|$)))`
const SEPARATOR = '[\\s,，、（()）-]*'
/** A number at the end, which isn't a street number: "阳光花园502". */
const LAST = `(?<!${DIGIT}|[路街道巷弄线村组队社-])${DIGIT}{3,4}$`
/** The code of a door keeps its name, or masters would take it for the flat number. */
const CODE = '(?:(?:门禁)?密码[:：]?)?'
const FLATS = new RegExp(
  `${CODE}(?:(?<![\\dA-Za-z-])(?:${PART}|${DASHES})(?:${SEPARATOR}(?:${PART}|${DASHES}|${REST}))*[)）]?|${LAST})`,
  'g',
)

/** Separates the building and flat number, such as "3栋2单元201", from an address. */
export function splitFlat(text: string): { address: string; flat: string } {
  const flat = (text.trim().match(FLATS) ?? []).map((part) => part.trim()).join(' ')
  return { address: text.trim().replace(FLATS, '').trim(), flat }
}

/** Returns the flat numbers in the details of a door. Unlike in an address, each number is one: "502 门口有狗". */
export const flatsIn = (details: string): string =>
  [details, ...details.split(/[\s,，、]/)].map((part) => splitFlat(part).flat).join(' ')

/** Joins an address and what belongs to its door, so that "57" and "302" don't read like one number. */
export const withDoor = (address: string, door?: string) =>
  address + (/\d$/.test(address) && /^\d/.test(door ?? '') ? '，' : '') + (door ?? '')

/** Matches a flat number, but not in "门禁密码5023" or another longer number. */
const wholeNumber = (flat: string) => new RegExp(`(?<!${DIGIT}|码)${flat.replace(/\W/g, '\\$&')}(?!${DIGIT})室?`)

/** Adds a flat number to what the user has entered. Replaces the one that came with the previous place. */
export function addFlat(entered: string, flat: string, previousFlat = ''): string {
  const previousParts = previousFlat.split(' ').filter(Boolean)
  const own = previousParts.reduce((text, part) => text.replace(wholeNumber(part), ''), entered).trim()
  return wholeNumber(flat).test(own) ? own : [flat, own].filter(Boolean).join(' ')
}
