/*
 * Adds each "chinese=english" line of the phrase list as a phrase; text after a second "=" is
 * dropped.
 */
import { phrases } from '../../dvq/translation'
import { seed } from '../../shared/store/seeds'
import phraseTexts from './phrases'

seed(() => {
  for (const line of phraseTexts.trim().split('\n')) {
    const [chinese, english] = line.split('=')
    phrases.add({ chinese, english })
  }
})
