import { openBook } from './book'

openBook({
  loadingText: '正在加载PDF文件...',
  overlayDelay: 300,
  errorText: '无法加载PDF文件，请检查网络连接或文件路径',
})
