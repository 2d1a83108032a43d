/** From which states something comes into another one, and who may bring it there. */
export interface Move<State, Party> {
  from: readonly State[]
  to: State
  by: readonly Party[]
}

/** Whether a page offers this step to someone. The backend asks the same table. */
export const mayMove = <State, Party>(moves: readonly Move<State, Party>[], from: State, to: State, party: Party) =>
  moves.some((move) => move.to === to && move.from.includes(from) && move.by.includes(party))
