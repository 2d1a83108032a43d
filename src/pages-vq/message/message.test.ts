import { expect, test } from 'vitest'
import { currentPage } from '@/platform/navigation'
import { back, openApp, pass, screenText, tap, type } from '../../../test/app'

test('a phrase is written, kept and sent, while the typed text stays; exchanges wait for an answer', async () => {
  await openApp('/pages-vq/message/leavetab', { as: 20 })
  await tap('前端工程师')
  await pass(600)
  await tap('交换微信')
  expect(screenText()).toContain('双方回复后才能使用')

  await type('发消息...', '没写完的话')
  await tap('常用语')
  await tap('添加修改')
  await tap('添加常用语')
  await type('请输入您经常使用的回复语', '   ')
  await tap('完成')
  expect(screenText()).toContain('请添加常用语')
  await type('请输入您经常使用的回复语', ' 薪资 & 福利 # 面谈 ')
  await tap('完成')
  await pass(600)
  await back()
  await tap('薪资 & 福利 # 面谈')
  expect([...document.querySelectorAll('.bubble')].at(-1)?.textContent).toBe('薪资 & 福利 # 面谈')
  expect(document.querySelector('textarea')?.value).toBe('没写完的话')
})

test('whom one cannot write to is said at once', async () => {
  await openApp('/pages-vq/message/privateChat', { as: 2, query: { author: '0', shenfen: 5, toshenfen: 4 } })
  expect(screenText()).toContain('该用户不存在')
  expect(screenText()).toContain('连接失败，点此重试')
})

test('a report closes its page only when the backend has taken it', async () => {
  const query = { targetId: '1797980962968333395', targetType: 2 }
  await openApp('/pages-vq/message/jubao', { as: 2, query })
  await tap('确认提交')
  expect(screenText()).toContain('请输入举报描述')
  await type('请补充说明…', '上门后临时加价')
  await tap('确认提交')
  await pass(1500)
  expect(currentPage().route).not.toContain('jubao')

  await openApp('/pages-vq/message/jubao', { query })
  await type('请补充说明…', '再说一次')
  await tap('确认提交')
  await pass(1500)
  expect(screenText()).toContain('您已举报过')
  expect(currentPage().route).toContain('jubao')

  await openApp('/pages-vq/message/jubao', { query })
  expect(document.querySelector('textarea')?.value).toBe('再说一次')
})

test('only documents from the web are shown', async () => {
  for (const url of ['javascript:alert(1)', 'data:text/html,x', 'file:///etc/passwd', 'blob:x']) {
    await openApp('/pages-vq/message/yulan', { query: { url } })
    expect(screenText()).toContain('该文件无法预览')
  }
  await openApp('/pages-vq/message/yulan', { query: { url: 'https://files.test/a b.pdf?x=1&y=2#3' } })
  const file = new URL(document.querySelector('iframe')!.src).searchParams.get('file')
  expect(file).toBe('https://files.test/a%20b.pdf?x=1&y=2#3')
})
