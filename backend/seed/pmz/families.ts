/*
 * Adds a crowd of parents who follow, watch, read and like, so that the test users' content has an
 * audience. Remainders of list positions decide who does what, which looks irregular but gives the
 * same pattern on each run over the same data. The videos and articles must be there first, hence
 * the two imports for effect. Popularity is worked out last, from the finished likes.
 */
import { articleLikes, articleReaders } from '../../pmz/articles'
import { addPopularity, LIKE } from '../../pmz/popularity'
import { follow } from '../../pmz/users'
import { videoLikes, videos } from '../../pmz/videos'
import { videoViewers } from '../../pmz/watched-videos'
import { addPerson } from '../../shared/request/people'
import { seed } from '../../shared/store/seeds'
import { articles, favourites } from '../../shared/text/articles'
import { seededPerson } from '../people'
import './articles'
import './videos'

/**
 * Starts a range apart from the phones of the test users, so `seededPerson` doesn't find these
 * parents.
 */
const FIRST_PHONE = 13900000901
const HOUR = 3_600_000

type ParentData = [nickname: string, sex: '男' | '女', birthday: string, regionCode: string, face: number]
const families: ParentData[] = [
  ['果果妈妈', '女', '1991-03-17', '320508', 3],
  ['乐乐爸爸', '男', '1988-07-02', '320508', 12],
  ['小汤圆的家', '女', '1993-11-25', '320505', 9],
  ['一一和朵朵', '女', '1989-05-08', '320571', 13],
  ['阳阳爸讲故事', '男', '1986-09-30', '320506', 18],
  ['豆豆妈的厨房', '女', '1990-01-14', '320507', 17],
  ['米粒成长记', '女', '1994-06-21', '310104', 19],
  ['大头儿子他爸', '男', '1985-12-12', '310115', 26],
  ['安安手工课', '女', '1992-08-05', '330106', 21],
  ['两只小老虎', '男', '1987-02-28', '330106', 40],
  ['奶奶的童谣', '女', '1959-10-18', '320508', 55],
  ['小麦和她的猫', '女', '1995-04-03', '440305', 27],
  ['石头爸爸去爬山', '男', '1989-10-09', '510107', 44],
  ['桃子老师', '女', '1990-07-27', '420106', 35],
  ['球球的第一年', '女', '1996-02-11', '320508', 37],
  ['糖糖外公', '男', '1957-05-06', '320505', 54],
]
/** Test users who get followers, the first ones the most. */
const authors = [12, 11, 1, 13, 5, 15, 19, 2, 7, 10]

/** Returns a time between `then` and now. `part` is from 0 to 1. */
const between = (then: number, part: number) => then + Math.round((Date.now() - then) * part)

seed(() => {
  // Keeps the people `addPerson` returns, because their ids are needed for everything below. No
  // password hash is passed for them.
  const parents = families.map(([nickname, sex, birthday, regionCode, face], index) =>
    addPerson({
      nickname,
      sex,
      birthday,
      regionCode,
      phone: String(FIRST_PHONE + index),
      header: `/seed/faces/${String(face).padStart(2, '0')}.jpg`,
    }),
  )
  const writers = authors.map(seededPerson)
  // Step 0 is 1 hour ago, step 1 is 10 hours ago, and each further step 9 hours earlier.
  const since = (step: number) => Date.now() - step * 9 * HOUR - HOUR
  parents.forEach((parent, index) => {
    writers.forEach((author, rank) => {
      // A different step for each pair of parent and author, so these follows don't share one
      // time.
      const step = index * writers.length + rank
      // The higher the rank, the fewer remainders pass: 14 of the 16 parents follow the author at
      // rank 0, but only 2 the one at rank 9.
      if ((index * 5 + rank * 3) % 11 > rank) follow(parent.id, author.id, true, since(step))
      // Authors follow every fourth parent, whether or not that parent follows them.
      if ((index + rank) % 4 === 0) follow(author.id, parent.id, true, since(step + 3))
    })
    // The remainder wraps round the end of the list: the last parent, at 15, follows 0, 3 and 5.
    // No offset is a multiple of the list's length, so nobody follows themselves.
    for (const friend of [1, 4, 6]) follow(parent.id, parents[(index + friend) % parents.length].id, true, since(index))
  })
  writers.forEach((author, rank) => {
    for (const other of writers.slice(0, 6 - (rank % 4))) follow(author.id, other.id, true, since(rank + 20))
  })
  videos.find({ isPrivate: false, isAd: false }).forEach(({ id, createdAt }, index) => {
    parents.forEach((parent, at) => {
      // Adding 1 to both parts of the fraction keeps the time between publication and now, without
      // reaching either end.
      const since = between(createdAt, (at + 1) / (parents.length + 1))
      const likes = (index * 2 + at) % 7 === 1
      // A parent who likes a video is recorded as a viewer too, even where the second test would
      // leave them out.
      if (likes || (index + at) % 3) videoViewers.set(parent.id, id, true, since)
      if (likes) videoLikes.set(parent.id, id, true, since)
    })
  })
  articles.find({ area: 'pmz' }).forEach(({ id, personId, createdAt }, index) => {
    // Leaves out the article's author and about a quarter of the others. Likes and favourites are
    // then drawn from the readers only, so nobody likes an article they haven't opened.
    const readers = [...parents, ...writers].filter((reader, at) => reader.id !== personId && (index + at) % 4)
    readers.forEach((reader, at) => {
      const since = between(createdAt, (at + 1) / (readers.length + 1))
      articleReaders.set(reader.id, id, true, since)
      if ((index * 3 + at) % 5 < 2) articleLikes.set(reader.id, id, true, since)
      if ((index + at * 3) % 8 === 0) favourites.set(reader.id, id, true, since)
    })
  })
  // Must stay after the loops above, since it counts the likes from this seed together with those
  // already there.
  for (const { id, personId } of videos.find()) addPopularity(personId, videoLikes.count(id) * LIKE)
})
