import { isDeepStrictEqual } from 'node:util'
import type { Move } from 'records/moves'
import { Refusal } from '../request/area'
import type { Person } from '../request/people'
import { oneOf, type Row, type Table } from '../store'

interface Rules<T, State, Party> {
  /** What may follow what: a table in `records/`, from which pages know what to offer. */
  moves: readonly Move<State, Party>[]
  /** As whom someone may touch this record: by the record itself, never by what they say. Nobody: the backend itself. */
  parties(record: T, me?: Person): Party[]
  /** What the one reads who comes too late, by what the record has become. The words are for them. */
  late(record: T, me?: Person): string
  /** Done after each step. */
  moved?(record: T): void
}

/**
 * The life of records with a `state`. Of two people who tap at once one succeeds, and the other reads why not. Who says
 * the same twice, as `changes`, succeeds once: `work` runs only with the step itself, all of it or nothing.
 */
export function moves<T extends Row & { state: State }, State, Party>(
  table: Table<T>,
  { moves, parties, late, moved: after }: Rules<T, State, Party>,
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
    work?.(moved)
    after?.(moved)
    return moved
  }
}
