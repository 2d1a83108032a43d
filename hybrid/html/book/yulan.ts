import { openBook } from './book'

/** Dark viewer with a progress bar. Sends the number of each opened page to the window around it. */
openBook({
  opening: '正在解析PDF文件...',
  done: '加载完成!',
  pause: 500,
  onTurn: (page) => parent.postMessage({ action: 'updatePage', page }, location.origin),
})
