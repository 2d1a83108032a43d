import type { Id } from '../values'

/** The photo with which a baby's task was done. */
export interface TaskPhoto {
  id: Id
  image?: string | null
  /** "2024-05-12 10:30:00" */
  createTime?: string | null
}

/** Something small for parent and child to experience together. */
export interface ParentChildTask {
  id: Id
  title: string
  /** 1: a parent added it for this baby, and may delete it. */
  type: number
  /** Missing as long as the task isn't done. */
  pmzBabyPersonallyInterestedTaskProgress?: TaskPhoto | null
}

export interface DoneTask {
  title: string
  pmzBabyPersonallyInterestedTaskProgress: TaskPhoto
}

declare module 'contract' {
  interface Children {
    'POST /pmzBabyPersonallyInterested/selectBabyTaskProgressList': {
      ask: { babyId: Id }
      answer: {
        taskCount: number
        /** How many are done. */
        taskProgressCount: number
        pmzBabyPersonallyInterestedTaskList: ParentChildTask[]
        pmzBabyPersonallyInterestedTaskProgressList: DoneTask[]
      }
    }
    'POST /pmzBabyPersonallyInterested/save': {
      ask: { babyId: Id; personallyInterestedTaskId: Id; image: string }
      answer: null
    }
    /** Another photo; `id` is that of the `TaskPhoto`. */
    'POST /pmzBabyPersonallyInterested/update': { ask: { babyId: Id; id: Id; image: string }; answer: null }
    'POST /pmzBabyPersonallyInterested/saveCustomTask': {
      /** The title has at most 50 characters. */
      ask: { title: string; image: string; babyId: Id }
      answer: null
    }
    'POST /pmzBabyPersonallyInterested/deleteCustomTask': { ask: { id: Id; babyId: Id }; answer: null }
  }
}
