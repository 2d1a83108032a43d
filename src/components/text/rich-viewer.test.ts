/*
 * Mounts the viewer with HTML or Markdown and compares the markup of its article. The cases cover
 * what sanitising removes or keeps, how Chinese Markdown is read, and that a tapped link reaches
 * the listener.
 */
import { expect, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import RichViewer from './rich-viewer.vue'

async function render(props: { html?: string; markdown?: string }, onLink?: (address: string) => void) {
  const app = createApp(() => h(RichViewer, { ...props, onLink }))
  // The viewer runs without the rest of the app here, so this global has to be set before
  // mounting.
  app.config.globalProperties.$fontSize = () => 16
  const container = document.body.appendChild(document.createElement('div'))
  app.mount(container)
  // The article may be filled after mounting. A text that is removed completely would time out
  // here, so each case leaves something behind.
  await vi.waitFor(() => expect(container.querySelector('article')!.innerHTML).not.toBe(''))
  return container.querySelector('article')!
}

// The first column completes the test's name. The rows that start with "nothing" check the
// opposite, that harmless content survives. In the last one, no "<" is followed by a letter, so
// the text is escaped and split into paragraphs.
test.each([
  ['a script', '<p>a</p><script>alert(1)</script>', '<p>a</p>'],
  ['a handler', '<img src="/a.jpg" onerror="alert(1)">', '<img src="/a.jpg">'],
  [
    'a picture that tells a stranger who reads',
    '<p>a<img src="https://evil.example/a"><img src="http://["></p>',
    '<p>a</p>',
  ],
  ['a link that runs code', '<a href="javascript:alert(1)">a</a>', '<a>a</a>'],
  ['a link past the app', '<a href="//evil.example/a">a</a>', '<a>a</a>'],
  ['a foreign page', '<p>a</p><iframe src="https://evil.example"></iframe>', '<p>a</p>'],
  ['a form and a style over the page', '<form><p style="position:fixed">a</p></form>', '<p>a</p>'],
  ['nothing of an article', '<h2>a</h2><ul><li><b>b</b></li></ul>', '<h2>a</h2><ul><li><b>b</b></li></ul>'],
  ['nothing that was typed without markup', '1 < 2 & 3\n\n<3', '<p>1 &lt; 2 &amp; 3</p><p>&lt;3</p>'],
])('%s is removed from a text', async (_, html, clean) => {
  expect((await render({ html })).innerHTML).toBe(clean)
})

// Single tildes are ranges and stay, while double ones strike out. Asterisks followed by a space
// stay, too.
test.each([
  ['**注意：**先关', '<strong>注意：</strong>先关'],
  ['先**关煤气（总阀）**再**开窗！**出门', '先<strong>关煤气（总阀）</strong>再<strong>开窗！</strong>出门'],
  ['3~5天，2~3次', '3~5天，2~3次'],
  ['~~旧~~ 2 ** 3 ** 2', '<del>旧</del> 2 ** 3 ** 2'],
])('%s is formatted as its author meant it', async (markdown, html) => {
  expect((await render({ markdown })).innerHTML.trim()).toBe(`<p>${html}</p>`)
})

test('Markdown is sanitised, too, and its links are opened by the page', async () => {
  const opened = vi.fn()
  const article = await render({ markdown: '**a** [b](https://b.example/) <img src=x onerror=alert(1)>' }, opened)
  expect(article.innerHTML).not.toMatch(/onerror/)
  article.querySelector('a')!.click()
  expect(opened).toHaveBeenCalledWith('https://b.example/')
})
