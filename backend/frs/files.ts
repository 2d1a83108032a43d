/*
 * Answers an image upload with its address, and remembers a question index under the path alone.
 */
import { rememberQuestionIndex } from '../dvq/photos'
import { area } from '../shared/request/area'

const { upload } = area('frs')

upload('file/imageUploadUrl', (url, { questionIndex }) => {
  if (questionIndex) rememberQuestionIndex(new URL(url).pathname, questionIndex)
  return url
})
