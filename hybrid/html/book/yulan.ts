import { openBook } from './book'

/** A style that shows the progress in numbers and reports each page to the app. */
openBook({
  opening: '正在解析PDF文件...',
  done: '加载完成!',
  pause: 500,
  onTurn: (page) => parent.postMessage({ action: 'updatePage', page }, location.origin),
})
