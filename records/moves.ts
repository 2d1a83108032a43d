/** An allowed state transition and the roles that may trigger it. */
export interface Move<State, Party> {
  from: readonly State[]
  to: State
  by: readonly Party[]
}

export const mayMove = <State, Party>(moves: readonly Move<State, Party>[], from: State, to: State, party: Party) =>
  moves.some((move) => move.to === to && move.from.includes(from) && move.by.includes(party))
