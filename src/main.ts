/*
 * Loads the global styles, then starts the app in the #app element.
 */
import 'vant/es/icon/style/index'
import './app.css'
import { start } from './start'

void start('#app')
