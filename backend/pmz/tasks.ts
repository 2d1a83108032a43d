/*
 * Tracks which small tasks parents have done with a baby, each proven by a photo. A baby's list
 * joins its custom tasks with the shared ones, and a task counts as done if there is a photo for
 * it. The routes pass the given baby id through `ownBaby` and use the id it returns to find or
 * check records. Photos refer to tasks by id, whichever kind they are.
 */
import type { DoneTask, ParentChildTask } from 'contract/pmz/tasks'
import { area, Refusal } from '../shared/request/area'
import { publishableFile } from '../shared/request/papers'
import type { Person } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
import { timeText } from '../shared/time/times'
import { ownBaby } from './babies'
import { sharedTasks } from './shared-tasks'

const { route } = area('pmz')

const [STANDARD, CUSTOM] = [0, 1]
const ownTasks = table<Row & { personId: string; babyId: string; title: string }>('baby_tasks', 'babyId', 'personId')
export const photos = table<Row & { personId: string; babyId: string; taskId: string; image: string }>(
  'baby_task_photos',
  'babyId',
  'personId',
)

interface Task {
  id: string
  title: string
  type: number
}
/**
 * Custom tasks come first, the newest on top. Shared tasks have no stored id but use their
 * position, starting at 1, so reordering `sharedTasks` or inserting into it would attach existing
 * photos to other tasks. New ones belong at the end.
 */
const tasksFor = (babyId: string): Task[] => [
  ...ownTasks.find({ babyId }, { newest: true }).map(({ id, title }) => ({ id, title, type: CUSTOM })),
  ...sharedTasks.map((title, index) => ({ id: String(index + 1), title, type: STANDARD })),
]

route('POST pmzBabyPersonallyInterested/selectBabyTaskProgressList', ({ me, data }) => {
  const { id: babyId } = ownBaby(me, data.babyId)
  // `savePhoto` keeps one photo per task, so none is lost by using the task as the key.
  const taken = new Map(photos.find({ babyId }).map((photo) => [photo.taskId, photo]))
  const tasks = tasksFor(babyId).map((task): ParentChildTask => {
    const photo = taken.get(task.id)
    const progress = photo && { id: photo.id, image: photo.image, createTime: timeText(photo.createdAt) }
    return { ...task, pmzBabyPersonallyInterestedTaskProgress: progress ?? null }
  })
  const done = tasks.filter((task): task is ParentChildTask & DoneTask =>
    Boolean(task.pmzBabyPersonallyInterestedTaskProgress),
  )
  return {
    taskCount: tasks.length,
    taskProgressCount: done.length,
    pmzBabyPersonallyInterestedTaskList: tasks,
    pmzBabyPersonallyInterestedTaskProgressList: done,
  }
})

function photoIn(given: unknown, me: Person): string {
  const image = publishableFile(given, me)
  if (!image) throw new Refusal('请上传照片')
  return image
}
function savePhoto(personId: string, babyId: string, taskId: string, image: string) {
  // A second photo for the same task replaces the first instead of adding a row, so sending a
  // photo again is harmless.
  const known = photos.first({ babyId, taskId })
  if (known) photos.change(known.id, { image })
  else photos.add({ personId, babyId, taskId, image })
}
route('POST pmzBabyPersonallyInterested/save', ({ me, data }) => {
  const { id: babyId } = ownBaby(me, data.babyId)
  const taskId = String(data.personallyInterestedTaskId)
  // The list holds only this baby's custom tasks and the shared ones, so the id of another baby's
  // task is refused.
  if (!tasksFor(babyId).some(({ id }) => id === taskId)) throw new Refusal('该小事不存在')
  savePhoto(me.id, babyId, taskId, photoIn(data.image, me))
})
route('POST pmzBabyPersonallyInterested/update', ({ me, data }) => {
  const photo = photos.get(String(data.id))
  // An unknown id gives undefined, which equals no baby's id, so it is refused just like a photo
  // of another baby.
  if (photo?.babyId !== ownBaby(me, data.babyId).id) throw new Refusal('记录不存在或已删除')
  photos.change(photo.id, { image: photoIn(data.image, me) })
})
route('POST pmzBabyPersonallyInterested/saveCustomTask', ({ me, data }) => {
  const { id: babyId } = ownBaby(me, data.babyId)
  const title = validText(data.title, 50).trim()
  if (!title) throw new Refusal('请添加标题')
  // Check the photo before adding the task. Otherwise, a refused photo would leave behind a task
  // that the user sees as not done, and each new try would add another.
  const image = photoIn(data.image, me)
  savePhoto(me.id, babyId, ownTasks.add({ personId: me.id, babyId, title }).id, image)
})
route('POST pmzBabyPersonallyInterested/deleteCustomTask', ({ me, data }) => {
  const { id: babyId } = ownBaby(me, data.babyId)
  const id = String(data.id)
  if (ownTasks.get(id)?.babyId !== babyId) throw new Refusal('该小事不存在')
  ownTasks.remove({ id })
  // Photos aren't removed along with their task, so this has to be done here.
  photos.remove({ babyId, taskId: id })
})
