import { afterEach, beforeEach, expect, test } from 'vitest'
import { openBackends } from '../testing'
import { positions } from './positions'

let town: ReturnType<typeof openBackends>
beforeEach(() => void (town = openBackends()))
afterEach(() => town.backend.close())

test('a closed position is read by its recruiter only, and no longer stands among those of its company', async () => {
  const { id: zhiweiId, companyId } = positions.first({ postName: '客服专员' })!
  const names = async () =>
    (await town.ask('vqapp/CompanyPosition/searchByCompanyIdAll', { companyId })).data.map(
      ({ postName }: { postName: string }) => postName,
    )
  expect(await names()).toContain('客服专员')

  positions.change(zhiweiId, { status: 3 })
  expect(await names()).not.toContain('客服专员')
  const read = 'vqapp/CompanyPosition/zhiweixaingqing'
  expect(await town.ask(read, { zhiweiId })).toMatchObject({ code: 500, msg: '该职位已停止招聘' })
  expect(await (await town.logIn(2)).ask(read, { zhiweiId })).toMatchObject({ code: 500 })
  expect(await (await town.logIn(3)).ask(read, { zhiweiId })).toMatchObject({ code: 0, data: { status: 3 } })
})

test('a company tells guests what it is, and nothing of the person behind it', async () => {
  const { companyId } = positions.first({ postName: '客服专员' })!
  const { data } = await town.ask('vqapp/Company/companyxiangqing', { companyId })
  expect(data).toMatchObject({ fullName: '苏州禾木青科技有限公司', companyVideos: [{}] })
  expect(Object.keys(data).filter((field) => /phone|person|legal|member/i.test(field))).toEqual([])
})

test('a position is shown where its enterprise wants it, and is over after its last day', async () => {
  const chen = await town.logIn(3)
  const { map } = await chen.ask('vqapp/store/selectByMid')
  const { id: companyId } = map.companyResult
  const written = { postId: '101', salaryLow: -1, expRequire: '1-3年', minEducation: '大专', descr: '规划产品' }
  const { data: id } = await chen.ask('vqapp/CompanyPosition/addZhiwei', {
    ...written,
    settlementType: 2,
    address: '上海市',
  })
  const own = async (status: number) =>
    (await chen.ask('vqapp/Company/selectAll', { companyId, status })).data.find((row: { id: string }) => row.id === id)
  expect(await own(2)).toMatchObject({ address: '上海市', companyPcity: '苏州市' })

  positions.change(id, { endsAt: Date.now() - 1 })
  expect(await own(3)).toMatchObject({ status: 3 })
  expect((await town.ask('vqapp/CompanyPosition/zhiweixaingqing', { zhiweiId: id })).msg).toBe('该职位已停止招聘')
  expect(await chen.ask('vqapp/CompanyPosition/updateStatusById', { id, status: 2 })).toMatchObject({
    msg: '招聘时间已结束，请重新发布',
  })
})
