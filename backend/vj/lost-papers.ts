/*
 * Schedules a daily job that removes papers without an owner.
 */
import { removeOrphanedPapers } from '../shared/request/papers'
import { everyDay } from '../shared/time/jobs'

const HOUR = 4
everyDay('lost papers', HOUR, removeOrphanedPapers, { catchesUp: true })
