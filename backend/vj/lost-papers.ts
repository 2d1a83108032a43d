import { removeOrphanedPapers } from '../shared/request/papers'
import { everyDay } from '../shared/time/jobs'

const NIGHT = 4
everyDay('lost papers', NIGHT, removeOrphanedPapers, { catchesUp: true })
