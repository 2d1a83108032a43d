/** Returns the age of a child on a day, such as "3岁2个月". Both dates have the format "2024-05-12". */
export function ageOn(day: string, birthday: string): string {
  const [from, to] = [birthday, day].map((date) => date.split('-').map(Number))
  const months = (to[0] - from[0]) * 12 + to[1] - from[1] - (to[2] < from[2] ? 1 : 0)
  if (months < 1) return '未满月'
  const [years, rest] = [Math.floor(months / 12), months % 12]
  return `${years ? `${years}岁` : ''}${rest ? `${rest}个月` : ''}`
}
