import type { Id } from '../values'

/** Photo of a completed task. */
export interface TaskPhoto {
  id: Id
  image?: string | null
  /** Such as "2024-05-12 10:30:00". */
  createTime?: string | null
}

export interface ParentChildTask {
  id: Id
  title: string
  /** 1 if the parent has created the task. Only such tasks can be deleted. */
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
      request: { babyId: Id }
      response: {
        taskCount: number
        /** Number of completed tasks. */
        taskProgressCount: number
        pmzBabyPersonallyInterestedTaskList: ParentChildTask[]
        pmzBabyPersonallyInterestedTaskProgressList: DoneTask[]
      }
    }
    'POST /pmzBabyPersonallyInterested/save': {
      request: { babyId: Id; personallyInterestedTaskId: Id; image: string }
      response: null
    }
    /** Replaces the photo of a completed task. `id` is that of the photo. */
    'POST /pmzBabyPersonallyInterested/update': { request: { babyId: Id; id: Id; image: string }; response: null }
    'POST /pmzBabyPersonallyInterested/saveCustomTask': {
      /** The title has up to 50 characters. */
      request: { title: string; image: string; babyId: Id }
      response: null
    }
    'POST /pmzBabyPersonallyInterested/deleteCustomTask': { request: { id: Id; babyId: Id }; response: null }
  }
}
