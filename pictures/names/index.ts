import type { Picture } from '../shapes'
import { business } from './business'
import { categories } from './categories'
import { children } from './children'
import { dating } from './dating'
import { family } from './family'
import { goods } from './goods'
import { host } from './host'
import { hubs } from './hubs'
import { medical } from './medical'
import { services } from './services'

/** What is drawn under which path of the app: a new picture is a new line in the table of its mini-app. */
export const names: Record<string, Picture> = {
  ...host,
  ...hubs,
  ...services,
  ...categories,
  ...business,
  ...medical,
  ...dating,
  ...children,
  ...family,
  ...goods,
}
