import { openBook } from './book'

/** Dark viewer with a progress bar. Sends the number of each opened page to the window around it. */
openBook({
  loadingText: '正在解析PDF文件...',
  doneText: '加载完成!',
  overlayDelay: 500,
  onTurn: (page) => parent.postMessage({ action: 'updatePage', page }, location.origin),
})
