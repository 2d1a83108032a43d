import { openBook } from './book'

/** Shows a PDF with a progress bar, and sends the number of each opened page to the app. */
openBook({
  loadingText: '正在解析PDF文件...',
  doneText: '加载完成!',
  overlayDelay: 500,
  onTurn: (page) => parent.postMessage({ action: 'updatePage', page }, location.origin),
})
