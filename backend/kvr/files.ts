/*
 * Answers an image upload with its URL in `data.name`.
 */
import { area } from '../shared/request/area'

area('kvr').upload('imageUploadUrl', (url) => ({ data: { name: url } }))
