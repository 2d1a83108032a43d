import type { Id } from '../values'

/** Photo of a completed task. */
export interface TaskPhoto {
  id: Id
  image?: string | null
  /** Such as "2024-05-12 10:30:00". */
  createTime?: string | null
}

/** A small activity for parent and child. */
export interface ParentChildTask {
  id: Id
  title: string
  /** 1 if the parent added it for this baby. Only these can be deleted. */
  type: number
  /** Missing until the task is completed. */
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
        /** Number of completed tasks. */
        taskProgressCount: number
        pmzBabyPersonallyInterestedTaskList: ParentChildTask[]
        pmzBabyPersonallyInterestedTaskProgressList: DoneTask[]
      }
    }
    'POST /pmzBabyPersonallyInterested/save': {
      ask: { babyId: Id; personallyInterestedTaskId: Id; image: string }
      answer: null
    }
    /** Replaces the photo. `id` is that of the `TaskPhoto`. */
    'POST /pmzBabyPersonallyInterested/update': { ask: { babyId: Id; id: Id; image: string }; answer: null }
    'POST /pmzBabyPersonallyInterested/saveCustomTask': {
      /** The title has up to 50 characters. */
      ask: { title: string; image: string; babyId: Id }
      answer: null
    }
    'POST /pmzBabyPersonallyInterested/deleteCustomTask': { ask: { id: Id; babyId: Id }; answer: null }
  }
}
