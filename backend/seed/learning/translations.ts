import { phrases } from '../../dvq/translation'
import { seed } from '../../shared/store/seeds'
import signs from './phrases'

seed(() => {
  for (const line of signs.trim().split('\n')) {
    const [chinese, english] = line.split('=')
    phrases.add({ chinese, english })
  }
})
