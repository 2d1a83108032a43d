import { openBook } from './book'

/** The same book with its progress in numbers; the app around it hears of each page. */
openBook({
  opening: '正在解析PDF文件...',
  done: '加载完成!',
  pause: 500,
  onTurn: (page) => parent.postMessage({ action: 'updatePage', page }, location.origin),
})
