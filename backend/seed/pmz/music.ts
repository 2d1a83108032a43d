/*
 * Adds the sample tracks, whose pictures and sound files are found by number alone. Changing the
 * order of either list therefore pairs titles with other files.
 */
import { tracks } from '../../pmz/music'
import { seed } from '../../shared/store/seeds'

/** Tracks in the order of their file names. */
const music: [title: string, singer: string][] = [
  ['气球飞过操场', '小满乐队'],
  ['小脚丫出发', '豆芽合唱团'],
  ['月亮盖好被子', '晚安电台'],
  ['跳跳糖星球', '橘子汽水'],
  ['外婆家的院子', '阿禾'],
  ['森林里的音乐课', '豆芽合唱团'],
  ['饼干熊圆舞曲', '八音盒工坊'],
  ['第一次叫妈妈', '阿禾'],
  ['周末去看海', '小满乐队'],
  ['稻田上的风', '竹笛小周'],
  ['雨点敲窗户', '八音盒工坊'],
  ['跑起来的夏天', '橘子汽水'],
  ['风筝的信', '竹笛小周'],
  ['长大的刻度', '林间钢琴'],
  ['星星数到十', '晚安电台'],
  ['旋转木马', '小满乐队'],
  ['小怪兽藏猫猫', '橘子汽水'],
  ['雪落在小镇上', '林间钢琴'],
]
/** Well-known songs, which are shown first. */
const songs = ['小星星', '两只老虎', '小蜜蜂', '玛丽有只小羊羔', '欢乐颂', '茉莉花', '铃儿响叮当', '摇篮曲']
const SECONDS = 25

/**
 * Number 1 leads to `/seed/tracks/01.jpg` and `/seed/tracks/01.mp3`.
 */
const add = ([title, singerName]: string[], number: number) => {
  const file = `/seed/tracks/${String(number).padStart(2, '0')}`
  const files = { picture: `${file}.jpg`, musicAddress: `${file}.mp3` }
  tracks.add({ title, singerName, ...files, musicLength: SECONDS })
}
seed(() => {
  // Added first, but numbered after the 18 tracks of `music`, so their files are 19 to 26.
  songs.forEach((song, index) => add([song, '八音盒工坊'], music.length + index + 1))
  music.forEach((track, index) => add(track, index + 1))
})
