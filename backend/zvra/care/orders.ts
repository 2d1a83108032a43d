import { area, Refusal } from '../../shared/area'
import { askDoctor, endConsultation } from './consultation'
import { careOf, careRecord } from './record'
import { askToCome, decide, endVisit, isVisitKind } from './visit'

const { on } = area('zvra')

/** Consultations and home visits are asked for and changed by the same paths. */
on('POST upservice/record', ({ me, data }) =>
  careRecord(isVisitKind(data.orderType) ? askToCome(data, me) : askDoctor(data, me)),
)
on('PUT upservice/record', ({ me, data }) => {
  careOf(data.id, me)
  decide(data.id, data.serviceStatus, me)
})
on('PUT upservice/record/serviceStatus', ({ me, data }) => {
  const { id, isVisit } = careOf(data.id, me)
  if (Number(data.serviceStatus) !== 2 || (isVisit && Number(data.visitStatus) !== 1)) {
    throw new Refusal('您不能进行此操作')
  }
  if (isVisit) endVisit(id, me)
  else endConsultation(id, me)
})
