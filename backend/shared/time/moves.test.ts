/*
 * Tests how records change their state, on an in-memory store with one open job, a customer and
 * two possible masters. The steps and roles below are passed to `moves`, and the tests call the
 * resulting `move` as different people, or without a person for the backend itself.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { mayMove, type Move } from 'records/moves'
import { moves } from './moves'
import { addPerson, type Person } from '../request/people'
import { closeStore, openStore, table, type Row } from '../store'

type State = 'open' | 'taken' | 'done' | 'cancelled'
type Party = 'customer' | 'master' | 'clock'
const steps: Move<State, Party>[] = [
  { from: ['open'], to: 'taken', by: ['master'] },
  { from: ['taken'], to: 'done', by: ['master'] },
  { from: ['open', 'taken'], to: 'cancelled', by: ['customer'] },
  { from: ['open'], to: 'cancelled', by: ['clock'] },
]
interface Job extends Row {
  state: State
  personId: string
  masterId: string
  cents: number
}
const jobs = table<Job>('test_jobs')
const move = moves(jobs, {
  moves: steps,
  late: ({ state }) => (state === 'cancelled' ? '订单已取消' : '订单已被接走'),
  parties: ({ personId, masterId }, me): Party[] => {
    if (!me) return ['clock']
    // While no master is set, anyone but the customer counts as one and can take the job.
    // Afterwards, others have no role, so `move` refuses them with the text from `late`.
    return me.id === personId ? ['customer'] : !masterId || masterId === me.id ? ['master'] : []
  },
})

let [customer, one, other]: Person[] = []
let id: string
beforeEach(() => {
  openStore(':memory:')
  ;[customer, one, other] = ['1', '2', '3'].map((phone) => addPerson({ phone }))
  id = jobs.add({ state: 'open', personId: customer.id, masterId: '', cents: 0 }).id
})
afterEach(closeStore)

test('of two users who act at the same time, one succeeds, and repeating it changes nothing', () => {
  const work = vi.fn()
  const take = (me: Person) => move(id, 'taken', me, { masterId: me.id }, work)
  expect(take(one)).toMatchObject({ state: 'taken', masterId: one.id })
  expect(() => take(other)).toThrow('订单已被接走')
  // The state and `masterId` already match, so the record is returned before `work` is reached.
  expect(take(one)).toMatchObject({ masterId: one.id })
  expect(work).toHaveBeenCalledOnce()
  expect(() => move(id, 'done', other)).toThrow('订单已被接走')
})

test('repeating a step with other data counts as another step', () => {
  move(id, 'taken', one, { masterId: one.id })
  expect(move(id, 'done', one, { cents: 1200 })).toMatchObject({ cents: 1200 })
  expect(move(id, 'done', one, { cents: 1200 })).toMatchObject({ cents: 1200 })
  // The amount differs from the stored 1200, so this isn't a repetition, and no step to "done"
  // starts from "done".
  expect(() => move(id, 'done', one, { cents: 120 })).toThrow('订单已被接走')
  expect(jobs.get(id)).toMatchObject({ cents: 1200 })
})

test('each step is only allowed for its roles and states, in pages and backends', () => {
  // The role fits, as no master is set yet, but the step has to start from "taken".
  expect(() => move(id, 'done', one)).toThrow()
  expect(() => move(id, 'taken', customer)).toThrow('您不能进行此操作')
  expect(move(id, 'cancelled').state).toBe('cancelled')
  expect(() => move(id, 'taken', one)).toThrow('订单已取消')
  expect(() => move('0', 'taken', one)).toThrow('记录不存在')
  expect([mayMove(steps, 'open', 'taken', 'master'), mayMove(steps, 'done', 'cancelled', 'customer')]).toEqual([
    true,
    false,
  ])
})
