/*
 * Accepts uploaded files and answers with the URL of each.
 */
import { area } from '../shared/request/area'

area('pmz').upload('file/upload', (url) => ({ url }))
