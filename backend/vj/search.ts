import { area, Reply } from '../shared/request/area'
import { history } from '../shared/store/history'

const { on } = area('vj')

/** Search history of the host. */
const searches = history('host')
// Unlike the host's other requests, this one reports success with code 0.
on('POST SearchHistory/list', ({ me }) => new Reply('操作成功', searches.list(me.id), undefined, 0))
on('POST SearchHistory/add', ({ me, data }) => searches.add(me.id, String(data.content)))
on('POST SearchHistory/clear', ({ me }) => void searches.clear(me.id))
