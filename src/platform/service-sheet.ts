import ServiceSheet from './ServiceSheet.vue'
import { openSheet } from './sheets'

/** Resolves with the index of the chosen button, or -1 if the sheet was closed. */
export const openServiceSheet = (service: InstanceType<typeof ServiceSheet>['$props']) =>
  openSheet<number>(ServiceSheet, service, { dismissValue: -1 })
