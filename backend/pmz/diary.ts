/*
 * Keeps diary entries that parents write about their own children and shows them to relatives. A
 * reader must first be related to the child's parent, then pass `maySee` for the single entry.
 * Writing goes through `entryIn`, which ties the entry to the caller and their child. Photos that
 * an update or deletion drops go to a delayed job.
 */
import type { Children, StoredFields } from 'contract'
import type { DiaryEntry } from 'contract/pmz/diary'
import { area, Refusal, requireOwn, type Data } from '../shared/request/area'
import { publishableFile, removePaper, sharePapersBy } from '../shared/request/papers'
import type { Person } from '../shared/request/people'
import { validTexts } from '../shared/request/validation'
import { between, table, type Row } from '../shared/store'
import { delayedJob } from '../shared/time/jobs'
import { babyFor, ownBaby, pastDay } from './babies'
import { areRelated, isFamily } from './family'

const { route } = area('pmz')

type Entry = Row & DiaryEntry & { personId: string }
export const diary = table<Entry>('baby_diary', 'babyId', 'personId', 'recordDate', 'image')
const shown = ({ personId: _, ...entry }: Entry): DiaryEntry => entry

/** Returns the first and last date of the requested day or month. Here, every month ends on the 31st. */
export function daysIn({ year, standby02, day }: Data): [string, string] {
  // For year 2024 and month 2 the range is 2024-02-01 to 2024-02-31. The dates are text, so a last
  // day that doesn't exist does no harm.
  const month = `${year}-${String(standby02).padStart(2, '0')}`
  return day ? [`${month}-${day}`, `${month}-${day}`] : [`${month}-01`, `${month}-31`]
}

const [FAMILY, PRIVATE] = [1, 2]
/**
 * Expects that the caller has checked `areRelated`, so state 0 means all relatives. State 1 needs
 * the viewer to be in the author's own group: if B joined A's group but not the reverse, B sees
 * such entries of A, but A doesn't see B's.
 */
function maySee(me: Person, { personId, state }: Entry): boolean {
  if (personId === me.id) return true
  return state !== PRIVATE && (state !== FAMILY || isFamily(personId, me.id))
}
sharePapersBy((image, viewer) =>
  diary.find({ image }).some((entry) => areRelated(entry.personId, viewer.id) && maySee(viewer, entry)),
)

route('POST pmzBabyDiary/selectList', ({ me, data }) => {
  const { id: babyId } = babyFor(me, data.babyId)
  const entries = diary.find({ babyId, recordDate: between(...daysIn(data)) }, { by: 'recordDate' })
  return entries.filter((entry) => maySee(me, entry)).map(shown)
})
route('POST pmzBabyDiary/selectById', ({ me, data }) => {
  const entry = diary.get(String(data.text))
  // `babyFor` throws its own refusal if the reader isn't related to the parent.
  if (!entry || !babyFor(me, entry.babyId) || !maySee(me, entry)) throw new Refusal('日记不存在或已删除')
  return shown(entry)
})

/**
 * An unknown state becomes 2, so an entry is private unless the request clearly says otherwise.
 */
function entryIn(me: Person, data: Data): Omit<Entry, keyof Row> {
  const texts = validTexts(data, { title: 20, messageContent: 200, diaryText: 200 })
  const image = publishableFile(data.image, me)
  if (![image, ...Object.values(texts)].some(Boolean)) throw new Refusal('还未填写记录！')
  return {
    ...texts,
    image,
    personId: me.id,
    babyId: ownBaby(me, data.babyId).id,
    recordDate: pastDay(data.recordDate, '请填写日期！'),
    type: ([1, 2, 3] as const).find((type) => type === Number(data.type)) ?? 1,
    state: ([0, 1, 2] as const).find((state) => state === Number(data.state)) ?? 2,
  } satisfies StoredFields<Children['POST /pmzBabyDiary/save' | 'POST /pmzBabyDiary/update']>
}
const DAY = 24 * 3600_000
/**
 * Counts again when the job runs, so a photo that an entry uses by then is kept.
 */
const removePhoto = delayedJob<string>('baby diary photo', (image) => {
  if (!diary.count({ image })) removePaper(image)
})
/** Deletes a photo that was removed from the diary. Waits a day, as another phone may still be editing the entry. */
const removePhotoLater = (image: string) => void (image && removePhoto(image, DAY))

route('POST pmzBabyDiary/save', ({ me, data }) => void diary.add(entryIn(me, data)))
route('POST pmzBabyDiary/update', ({ me, data }) => {
  const { id, babyId, image } = requireOwn(diary, data.id, me)
  // The stored `babyId` replaces the one in the request, so an update can't move an entry to
  // another child.
  const entry = entryIn(me, { ...data, babyId })
  diary.change(id, entry)
  if (entry.image !== image) removePhotoLater(image)
})
route('POST pmzBabyDiary/delete', ({ me, data }) => {
  const { id, image } = requireOwn(diary, data.text, me)
  diary.remove({ id })
  removePhotoLater(image)
})
