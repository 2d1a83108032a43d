import { isDeepStrictEqual } from 'node:util'
import type { Move } from 'records/moves'
import { Refusal } from '../request/area'
import type { Person } from '../request/people'
import { oneOf, type Row, type Table } from '../store'

interface Rules<T, State, Party> {
  /** The allowed changes of the state. */
  moves: readonly Move<State, Party>[]
  /** Returns the user's roles for this record, such as "customer". `me` is missing if the backend makes the change. */
  parties(record: T, me?: Person): Party[]
  late(record: T, me?: Person): string
  /**
   * Runs before the `work` of a change. `before` is the earlier state. `me` is missing if the backend makes the change.
   */
  moved?(record: T, before: State, me?: Person): void
}

/**
 * Returns a function that changes the state of a record. If another user was faster, it throws a refusal with the text
 * from `late`. Repeating a change succeeds, but doesn't run `work` again.
 */
export function moves<T extends Row & { state: State }, State, Party>(
  table: Table<T>,
  { moves, parties, late, moved: beforeWork }: Rules<T, State, Party>,
) {
  return function move(
    id: unknown,
    to: State,
    me?: Person,
    changes: Partial<Omit<T, 'createdAt' | 'state'>> = {},
    work?: (record: T) => void,
  ): T {
    const record = table.get(String(id))
    const own = record ? parties(record, me) : []
    if (!record || !own.length) throw new Refusal(record ? late(record, me) : '记录不存在或已删除')
    const reached = moves.filter((move) => move.to === to && move.by.some((party) => own.includes(party)))
    if (!reached.length) throw new Refusal('您不能进行此操作')
    const isSaid = Object.entries(changes).every(([field, value]) => isDeepStrictEqual(record[field as keyof T], value))
    if (record.state === to && isSaid) return record
    const from = reached.flatMap((move) => move.from)
    const moved = table.change(record.id, { ...changes, state: to } as Partial<T>, { state: oneOf(from) } as never)
    if (!moved) throw new Refusal(late(record, me))
    beforeWork?.(moved, record.state, me)
    work?.(moved)
    return moved
  }
}
