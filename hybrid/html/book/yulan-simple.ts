import { openBook } from './book'

openBook({ opening: '正在加载PDF文件...', pause: 300, failure: '无法加载PDF文件，请检查网络连接或文件路径' })
