import { expect, test } from 'vitest'
import { own } from '@/common/own'
import { reLaunch } from '@/platform/navigation'
import { openApp, others, pass, screenText, tap, type, withoutNetwork } from '../../test/app'

test('a day that a parent writes down survives a lost line, and the grandmother reads it', async () => {
  await openApp('/pages-pmz/babyInteraction/babyInteraction', { as: 12 })
  expect(screenText()).toContain('豆豆')
  await openApp('/pages-pmz/aboutPerson/babyDiary2', { as: 12, query: { babyId: own.get('badyId') } })
  expect(screenText()).toContain('会自己穿鞋了')
  await tap('记录成长点滴')
  await tap('发布')
  expect(screenText()).toContain('请填写日期！')
  await tap('日期')
  await tap('确定')
  await type('标题', '第一次叫奶奶')
  await withoutNetwork(() => tap('发布'))
  expect(screenText()).toContain('网络异常')
  await tap('发布')

  const grandmother = await others().logIn(5)
  const [group] = (await grandmother.ask('pmz/pmzBabyRelatives/selectList', { createId: 'me', status: 1 })).data
  const [baby] = (await grandmother.ask('pmz/pmzBabyInormation/selectList', { userId: group.userId })).data
  const [year, standby02] = new Date().toISOString().split('-')
  const entries = await grandmother.ask('pmz/pmzBabyDiary/selectList', { babyId: baby.id, year, standby02 })
  expect(JSON.stringify(entries)).toContain('第一次叫奶奶')
})

test('a baby that can’t be asked for isn’t taken for none', async () => {
  await openApp('/pages/login/login', { as: 12 })
  await withoutNetwork(async () => {
    await reLaunch('/pages-pmz/babyInteraction/babyInteraction')
    await pass(500)
  })
  expect(screenText()).not.toContain('Pimzel号')
  await tap('重新加载')
  expect(screenText()).toContain('豆豆')
})
