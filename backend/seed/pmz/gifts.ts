/*
 * Hands out coins, lets test users give gifts on seeded videos, and adds promotion income for user
 * 1. The video seed is imported because gifts look up their videos by address.
 */
import { give, giftOf, ownedGifts } from '../../pmz/gifts'
import { exchange } from '../../pmz/earnings'
import { coins, promotionMoney } from '../../pmz/users'
import { videos } from '../../pmz/videos'
import { seed } from '../../shared/store/seeds'
import { seededPeople, seededPerson } from '../people'
import './videos'

const HOUR = 3_600_000
const DINOSAUR = '13'
/** Number of the test user who is new to the app and has no coins yet. */
const NEWCOMER = 16

/**
 * Oldest first; `file` is the name of the video file without its ending.
 */
const seededGifts: [by: number, file: string, giftId: string, count: number][] = [
  [12, '03', '9', 1],
  [11, '03', '1', 9],
  [19, '03', '13', 1],
  [13, '03', '7', 2],
  [1, '01', '5', 3],
  [1, '04', '4', 2],
  [2, '02', '10', 1],
  [5, '06', '14', 1],
]

seed(() => {
  // Counts from 1, as `seededPerson` does. The coins are dated 90 hours ago, before the earliest
  // gift.
  for (let position = 1; position <= seededPeople.length; position++)
    if (position !== NEWCOMER)
      coins.add(seededPerson(position).id, position === 1 ? 2888 : 1200, '金币充值', {
        createdAt: Date.now() - 90 * HOUR,
      })
  ownedGifts.add(seededPerson(1).id, '1', 5)
  seededGifts.forEach(([by, file, giftId, count], index) => {
    const video = videos.first({ address: `/seed/videos/${file}.mp4` })!
    // Gifts are 3 hours apart: the first of the eight is 24 hours old, the last 3.
    const createdAt = Date.now() - (seededGifts.length - index) * 3 * HOUR
    const gift = give(seededPerson(by), video, giftOf(giftId), count, createdAt)
    // Dinosaurs are exchanged an hour after they are given, which still lies in the past because
    // the newest gift is 3 hours old.
    if (giftId === DINOSAUR) exchange(gift, createdAt + HOUR)
  })
  const commissions: [kind: string, cents: number][] = [
    ['3', 264],
    ['4', 100],
    ['99', 880],
  ]
  commissions.forEach(([kind, cents], index) =>
    promotionMoney.add(seededPerson(1).id, cents, '推广收益', {
      kind,
      createdAt: Date.now() - (index + 1) * 20 * HOUR,
    }),
  )
})
