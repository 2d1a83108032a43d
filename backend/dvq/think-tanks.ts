import type { KnowledgePoint, KnowledgePointSlides, ThinkTank, ThinkTankUnit } from 'contract/dvq/think-tanks'
import { area, Refusal } from '../shared/request/area'
import { dictionary } from '../shared/text/dictionaries'
import { marks } from '../shared/store/marks'
import { PLATFORM, sell } from '../shared/money/orders'
import type { Person } from '../shared/request/people'
import { centsOf } from '../shared/money/ledger'
import { filterValue } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
import { paidPeriods } from '../shared/time/paid-periods'

const { route } = area('dvq')

export const thinkTanks = table<Row & Omit<ThinkTank, 'isCollect'>>('think_tanks', 'classType')
interface Point extends Row, KnowledgePoint {
  thinkTankId: string
  unit: string
  imageUrls: string[]
  /** Texts on the slides or in the video. */
  slides: { title: string; lines: string[] }[]
}
export const knowledgePoints = table<Point>('knowledge_points', 'thinkTankId')
knowledgePoints.searchBy(({ title, slides }) => ({
  title,
  texts: slides.flatMap(({ title, lines }) => [title, ...lines]),
}))

/** A collection of lessons ("think tank") that a user has bought, even if the access has expired. */
interface Access extends Row {
  personId: string
  thinkTankId: string
  views: number
  viewedAt: number
}
export const access = table<Access>('think_tank_access', 'personId')
/** Paid access to collections of lessons. A key has the ids of the user and the collection, separated by a space. */
export const accessPeriods = paidPeriods('dvq', 'think tank')
const favourites = marks('think tank')

dictionary('2062418130860273666', ['语文', '数学', '英语'])
dictionary('2062418578145046529', ['上册', '下册'])
dictionary('2062418733237825537', ['三年级', '四年级', '五年级', '六年级', '七年级', '八年级', '九年级'])
dictionary('2062418829606154242', ['通用版'])

const packages: [label: string, price: string, days: string][] = [
  ['7天', '9.90', '7'],
  ['30天', '29.90', '30'],
  ['90天', '69.90', '90'],
  ['365天', '198.00', '365'],
]
dictionary(
  '2062417144431276034',
  packages.map(([label, price, remark]) => [label, price, undefined, remark]),
)

function requireTank(id: unknown) {
  const tank = thinkTanks.get(String(id))
  if (!tank) throw new Refusal('智库不存在或已下架')
  return tank
}
const withFavourite = (me: Person) => (tank: Omit<ThinkTank, 'isCollect'>) => ({
  ...tank,
  isCollect: Number(favourites.has(me.id, tank.id)),
})
export const isOpen = (me: Person, tankId: string) => accessPeriods.left(`${me.id} ${tankId}`) > 0
function requireOpen(me: Person, tankId: string) {
  if (!isOpen(me, tankId)) throw new Refusal('智库未开通或已到期')
}

sell('dvq', '14', {
  subject: '智库',
  price({ day, thinkTankId }) {
    requireTank(thinkTankId)
    const selected = packages.find(([, , accessPeriods]) => accessPeriods === String(day))
    if (!selected) throw new Refusal('请选择时间')
    return centsOf(selected[1])
  },
  methods: [PLATFORM],
  paid({ personId, params: { day, thinkTankId } }) {
    accessPeriods.add(`${personId} ${thinkTankId}`, Number(day))
    if (!access.first({ personId, thinkTankId })) access.add({ personId, thinkTankId, views: 0, viewedAt: 0 })
  },
})

route('GET thinktank/one', ({ data }) => {
  const [subject, semester, classType] = [data.subject, data.semester, data.classType].map(String)
  const tank = thinkTanks.first({ subject, semester, classType, version: filterValue(data.version) })
  if (tank) return { id: tank.id }
  const availableTitles = thinkTanks.find({ subject }).map(({ title }) => title)
  throw new Refusal(
    `该教材的智库还在准备中${availableTitles.length ? `，目前可选：${availableTitles.join('、')}` : ''}`,
  )
})

/** What to sort bought collections by: time of the first purchase, last view or number of views. */
const sortValues: ((access: Access) => number)[] = [
  ({ createdAt }) => createdAt,
  ({ viewedAt }) => viewedAt,
  ({ views }) => views,
]
route('GET thinktank/unlocked/list', ({ me, data }) => {
  const valueOf = sortValues[Number(data.compositeOrder)] ?? sortValues[0]
  return access
    .find({ personId: me.id }, { newest: true })
    .filter(({ thinkTankId }) => isOpen(me, thinkTankId))
    .sort((a, b) => valueOf(b) - valueOf(a))
    .map(({ thinkTankId }) => withFavourite(me)(requireTank(thinkTankId)))
})
route('GET thinktank/updateSelectTime', ({ me, data }) => {
  const tankAccess = access.first({ personId: me.id, thinkTankId: String(data.thinkTankId) })
  if (tankAccess) access.change(tankAccess.id, { views: tankAccess.views + 1, viewedAt: Date.now() })
})

route('POST thinktank/favorite', ({ me, data }) => favourites.set(me.id, requireTank(data.thinkTankId).id, true))
route('POST thinktank/unfavorite', ({ me, data }) => favourites.set(me.id, String(data.thinkTankId), false))
route('GET thinktank/favorite/list', ({ me }) =>
  favourites.targetsOf(me.id).flatMap((id) => {
    const tank = thinkTanks.get(id)
    return tank ? withFavourite(me)(tank) : []
  }),
)

route('GET thinktank/knowledgepoints/:id', ({ me, context }): ThinkTankUnit[] => {
  const tank = requireTank(context.req.param('id'))
  requireOpen(me, tank.id)
  const units = new Map<string, KnowledgePoint[]>()
  for (const { unit, id, type, title, detail, cover, fileUrl } of knowledgePoints.find({ thinkTankId: tank.id })) {
    units.set(unit, [...(units.get(unit) ?? []), { id, type, title, detail, cover, fileUrl }])
  }
  return [...units].map(([unit, knowledgePoints]) => ({ unit, knowledgePoints }))
})
route('GET thinktank/knowledgepoint/:id', ({ me, context }): KnowledgePointSlides => {
  const point = knowledgePoints.get(context.req.param('id')!)
  if (!point) throw new Refusal('内容不存在或已下架')
  requireOpen(me, point.thinkTankId)
  return { title: point.title, imageUrls: point.imageUrls }
})
