import { area, Reply } from '../shared/request/area'
import { history } from '../shared/store/history'

const { route } = area('vj')

const searches = history('host')
// Unlike other requests in this backend, this one reports success with code 0.
route('POST SearchHistory/list', ({ me }) => new Reply('操作成功', searches.list(me.id), undefined, 0))
route('POST SearchHistory/add', ({ me, data }) => searches.add(me.id, String(data.content)))
route('POST SearchHistory/clear', ({ me }) => void searches.clear(me.id))
