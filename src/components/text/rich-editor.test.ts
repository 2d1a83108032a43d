/*
 * Tests the rich text editor within a form that uses `recordFormMixin`, by writing, pasting and
 * saving. `open` mounts the form with a given text, and `saved` receives what the form submits.
 * `write` and `paste` change the field or fire its events directly, without real typing. Before
 * each test, a form with a handler and a script in its text is opened, and some tests then open
 * another.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { defineComponent } from 'vue'
import { uploadFile } from '@/common/upload'
import { openComponent } from '../../../test/component'
import { flush, screenText, tap } from '../../../test/app'
import { recordFormMixin } from '../form/recordFormMixin'
import richEditor from './rich-editor.vue'

vi.mock('@/common/upload')
vi.mock('../form/leave')
const saved = vi.fn()
let stored = ''

const field = () => document.querySelector('.field')!
/**
 * Always appends at the end. Setting `innerHTML` fires no event, so the input event is sent by
 * hand.
 */
function write(html: string) {
  field().innerHTML += html
  field().dispatchEvent(new Event('input'))
}
/** Replaces browser functions that are missing in tests. */
Object.assign(document, {
  // Treats any command as inserting HTML, so what the editor inserts also lands at the end of the
  // field.
  execCommand: (_command: string, _shown: boolean, html: string) => write(html),
  queryCommandState: () => false,
  queryCommandValue: () => '',
})
/**
 * Gives each picture an address of its own, so that several in one text can be told apart.
 */
let pictures = 0
Object.assign(URL, { createObjectURL: () => `blob:http://localhost/${++pictures}`, revokeObjectURL() {} })
function paste(html: string, files: File[] = []) {
  const clipboardData = { files, getData: (type: string) => (type === 'text/html' ? html : '') }
  field().dispatchEvent(Object.assign(new Event('paste'), { clipboardData }))
  return flush()
}

async function open(text: string) {
  // Must be set before mounting, because `readRecord` reads it when the form loads.
  stored = text
  // Tests that open a second form expect exactly one call, so earlier calls must not count.
  saved.mockClear()
  await openComponent(
    defineComponent({
      components: { richEditor },
      mixins: [recordFormMixin],
      data: () => ({ form: { text: '' }, formRules: { text: { required: true, message: '请输入工作内容' } } }),
      methods: {
        readRecord: async () => ({ text: stored }),
        async saveRecord() {
          saved(this.form.text)
          return { code: 0, msg: '' }
        },
      },
      template: `<rich-editor v-model="form.text" area="vq" /><button @click="submitForm">保存</button>`,
    }),
  )
}
beforeEach(() => open('<p onclick="x()">旧</p><script>x()</scr' + 'ipt>'))

test('formatting from other editors is kept when the text changes', async () => {
  const text = '<p style="color: red">红</p><p><img src="https://films.example/1.jpg" width="80"></p>'
  await open(text)
  await tap('保存')
  expect(saved).toHaveBeenCalledExactlyOnceWith(text)
  // Opened again to show that an edit, too, leaves the existing styles and foreign pictures alone.
  await open(text)
  write('<p>新</p>')
  await tap('保存')
  expect(saved).toHaveBeenCalledExactlyOnceWith(text + '<p>新</p>')
})

test('only formatting for articles is kept, and spaces alone count as empty', async () => {
  expect(field().innerHTML).toBe('<p>旧</p>')
  field().innerHTML = ''
  write('<p>&nbsp;<br></p>')
  await tap('保存')
  expect(screenText()).toContain('请输入工作内容')
  // Unlike a loaded text, pasted HTML loses its styles, and both pictures are dropped.
  await paste('<p style="position:fixed">新<img src="data:image/png;base64,AA"><img src="x" onerror="x()"></p>')
  await tap('保存')
  expect(saved).toHaveBeenCalledExactlyOnceWith('<p>&nbsp;<br></p><p>新</p>')
})

test("a picture that couldn't be uploaded blocks the text and can be uploaded again", async () => {
  vi.mocked(uploadFile).mockResolvedValue(undefined)
  await paste('', [new File(['x'], 'a.png', { type: 'image/png' })])
  write('<p>之后</p>')
  await tap('保存')
  expect(saved).not.toHaveBeenCalled()
  expect(field().textContent).toBe('旧之后')
  vi.mocked(uploadFile).mockResolvedValue(location.origin + '/a.png')
  // Saving again is enough to repeat the upload, and the picture keeps its place between the two
  // texts.
  await tap('保存')
  expect(saved.mock.calls[0][0]).toMatch(/旧.*<img src="http[^"]*\/a\.png">.*之后/)
})

test('uploaded pictures are part of the text while others are still being uploaded', async () => {
  const update = vi.fn()
  await openComponent(richEditor, { area: 'vq', 'onUpdate:modelValue': update })
  // The second upload never ends, so the update expected below can't have waited for it.
  vi.mocked(uploadFile)
    .mockResolvedValueOnce(location.origin + '/a.png')
    .mockReturnValueOnce(new Promise(() => {}))
  await paste(
    '',
    ['a.png', 'b.png'].map((name) => new File(['x'], name, { type: 'image/png' })),
  )
  expect(update.mock.lastCall![0]).toContain('/a.png')
})
