import { expect, test } from 'vitest'
import { isGuest } from '@/common/session'
import { requset } from '@/utils/requset'
import { tellFailure } from '@/common/answers'
import { openApp, pass, screenText, tap } from '../../test/app'
import { toast } from './dialogs'
import { storage } from './storage'

test('the same words once more are read as long as the first time', async () => {
  await openApp('/pages/login/login')
  toast('余额不足')
  await pass(1500)
  toast('余额不足')
  await pass(1500)
  expect(screenText()).toContain('余额不足')
  await pass(1500)
  expect(screenText()).not.toContain('余额不足')
})

test('whose session has ended reads one message, whatever failed with it', async () => {
  await openApp('/pages/login/login', { as: 1 })
  storage.set('access_token', 'nobody')
  const answers = await Promise.all(['member/selectMember', 'waiterOrder/x'].map((url) => requset({ url })))
  answers.forEach(tellFailure)
  await pass(400)
  expect(screenText()).toContain('登录状态已失效')
  expect(screenText()).not.toContain('请先登录')
  expect(isGuest()).toBe(true)
  await tap('确定')
})
