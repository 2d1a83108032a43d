import type { ChineseZodiac } from 'contract/pmz/babies'
import { babies } from '../pmz/babies'
import { roles } from '../shared/person/roles'
import { seed } from '../shared/store/seeds'
import { seededPerson } from './people'

/** Who is what, by their place among the seeded people. Roles that come with a record of their own stand there. */
const holders: Record<Parameters<typeof roles.set>[1], number[]> = {
  videoAdvertiser: [1, 19],
  matchmaker: [1, 14],
}
seed(() => {
  for (const [role, positions] of Object.entries(holders)) {
    for (const position of positions) roles.set(seededPerson(position).id, role as keyof typeof holders, true)
  }
})

seed(() => {
  const born: [
    parent: number,
    name: string,
    sex: '男' | '女',
    dateOfBirth: string,
    animal: ChineseZodiac,
    hobbies: string,
  ][] = [
    [1, '林小禾', '女', '2021-05-16', '牛', '搭积木、听故事、追泡泡'],
    [12, '糖糖', '女', '2019-09-02', '猪', '画画、跳皮筋'],
    [12, '豆豆', '男', '2023-03-28', '兔', '小汽车、玩水'],
  ]
  for (const [parent, babyName, sex, dateOfBirth, chineseZodiac, hobbies] of born) {
    const headPhoto = sex === '女' ? '/seed/baby-03.jpg' : '/seed/baby-08.jpg'
    const personId = seededPerson(parent).id
    const isDefault = babies.count({ personId }) ? 0 : 1
    babies.add({ personId, babyName, sex, dateOfBirth, chineseZodiac, headPhoto, hobbies, isDefault })
  }
})
