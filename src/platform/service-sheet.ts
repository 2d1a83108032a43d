import ServiceSheet from './ServiceSheet.vue'
import { ask } from './sheets'

/** The position of the chosen answer, or -1 when the sheet was closed. */
export const askService = (service: InstanceType<typeof ServiceSheet>['$props']) =>
  ask<number>(ServiceSheet, service, { dismissed: -1 })
