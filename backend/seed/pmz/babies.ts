/*
 * Gives two test users children, family members, and a year of records about the default child.
 * The first callback adds the babies and links the families; the second looks up each parent's
 * default baby and fills the diary, the growth measurements and the task photos. The second
 * depends on the first, both for the babies and for the `isDefault` mark.
 */
import { zodiacOf } from 'records/pmz/zodiac'
import { babies } from '../../pmz/babies'
import { diary } from '../../pmz/diary'
import { addToFamily } from '../../pmz/family'
import { measurements } from '../../pmz/growth'
import { photos } from '../../pmz/tasks'
import { seed } from '../../shared/store/seeds'
import { dayText } from '../../shared/time/times'
import { seededPerson } from '../people'

/**
 * `parent` is the number of a test user, and `photo` the number in the file name of the portrait.
 */
type SeededBaby = [parent: number, name: string, sex: '男' | '女', birthday: string, photo: number, hobbies: string]
const seededBabies: SeededBaby[] = [
  [1, '林小禾', '女', '2021-05-16', 3, '搭积木、听故事、追泡泡'],
  [12, '豆豆', '男', '2023-03-28', 8, '小汽车、玩水'],
  [12, '糖糖', '女', '2019-09-02', 5, '画画、跳皮筋'],
]
seed(() => {
  for (const [parent, babyName, sex, dateOfBirth, photo, hobbies] of seededBabies) {
    const personId = seededPerson(parent).id
    const headPhoto = `/seed/baby-${String(photo).padStart(2, '0')}.jpg`
    // Counted before the baby is added, so a parent's first entry becomes the default and later
    // ones don't. For user 12 that is 豆豆, although 糖糖 is older; changing the order of the list
    // changes whose diary is filled.
    const isDefault = babies.count({ personId }) ? 0 : 1
    babies.add({
      personId,
      babyName,
      sex,
      dateOfBirth,
      chineseZodiac: zodiacOf(dateOfBirth),
      headPhoto,
      hobbies,
      isDefault,
    })
  }
  // Users 1 and 12 are added to each other's families, one call for each direction.
  addToFamily(seededPerson(12).id, seededPerson(5).id)
  addToFamily(seededPerson(12).id, seededPerson(1).id, 0)
  addToFamily(seededPerson(1).id, seededPerson(12).id)
  addToFamily(seededPerson(1).id, seededPerson(15).id)
})

type SeededEntry = [
  daysAgo: number,
  type: 1 | 2 | 3,
  picture: string,
  state: 0 | 1 | 2,
  title: string,
  words: string,
  beside?: string,
]
/**
 * Both parents get this same diary, so the texts have to suit either child.
 */
const seededEntries: SeededEntry[] = [
  [0, 1, 'childhood-01', 0, '会自己穿鞋了', '左右脚虽然反了，可是小家伙举着脚丫，得意得不得了。'],
  [3, 2, 'nature-04', 1, '捡落叶', '把最红的一片留给了外婆。', '“妈妈，树也会换衣服吗？”'],
  [9, 3, 'food-01', 0, '第一次包饺子', '包了三个，露馅两个，全都吃光了。'],
  [16, 1, 'home-03', 2, '发烧的夜里', '抱着走了一夜，天亮退烧了。希望你一直平平安安。'],
  [34, 1, 'childhood-04', 1, '和爷爷下棋', '爷爷让了三步，小家伙说是自己赢的。'],
  [62, 2, 'childhood-05', 0, '看大海', '跑回来说海水是咸的，因为鱼在里面哭过。', '第一次看见海，站了很久没说话。'],
  [95, 3, 'home-08', 1, '搬新床', '第一晚自己睡，半夜还是抱着枕头来敲门。'],
  [365, 1, 'family-08', 0, '去年的今天', '那时候还要抱着才肯出门，现在已经跑在前面了。'],
]
const DAY = 86_400_000
/**
 * Day text for a number of days ago; 0 gives today.
 */
const dayBefore = (days: number) => dayText(Date.now() - days * DAY)

seed(() => {
  for (const parent of [1, 12]) {
    const { id: personId } = seededPerson(parent)
    // Finds the one baby per parent that was marked as default above.
    const { id: babyId, dateOfBirth } = babies.first({ personId, isDefault: 1 })!
    for (const [days, type, picture, state, title, diaryText, messageContent = ''] of seededEntries)
      diary.add({
        personId,
        babyId,
        recordDate: dayBefore(days),
        type,
        image: `/seed/${picture}.jpg`,
        title,
        diaryText,
        messageContent,
        state,
      })
    // Twelve measurements, 30 days apart, from today back to 330 days ago. A default baby younger
    // than that would get some dated before birth.
    for (let month = 0; month < 12; month++) {
      // Age on the day of measuring, with a year taken as 365 days.
      const years = (Date.now() - month * 30 * DAY - Date.parse(dateOfBirth)) / (365 * DAY)
      // Grows in a straight line with age: at exactly 2 years, 76 + 12.8 gives '88.8' and 7.6 +
      // 4.2 gives '11.8'. Both are stored as text with one decimal.
      const [heigth, weight] = [76 + years * 6.4, 7.6 + years * 2.1].map((size) => size.toFixed(1))
      measurements.add({ personId, babyId, recordDate: dayBefore(month * 30), dateOfBirth, heigth, weight })
    }
    for (const [task, picture] of [
      ['2', 'childhood-02'],
      ['4', 'food-05'],
      ['9', 'childhood-03'],
      ['34', 'childhood-06'],
    ])
      photos.add({ personId, babyId, taskId: task, image: `/seed/${picture}.jpg` })
  }
})
