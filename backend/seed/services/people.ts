/*
 * Adds a fixed list of people and finds them again by name. A person's phone number is derived
 * from their place in the list, and findUser computes the same number to look them up, so
 * addNeighbours has to run before a search by name.
 */
import { addPerson, people, type Person } from '../../shared/request/people'
import { seededPerson } from '../people'

const FIRST_PHONE = 13900000001

/**
 * The year of birth is enough, since addNeighbours derives the month and day from the index.
 */
type PersonData = [name: string, sex: '男' | '女', born: number, regionCode: string, face: number]
/**
 * Inserting or moving entries shifts the phones, so people already stored would be found under
 * other names. A name missing here gives index -1 and phone 13900000000, which none of them has.
 */
const neighbours: PersonData[] = [
  ['顾晓岚', '女', 1989, '320571', 1],
  ['沈立群', '男', 1982, '320505', 4],
  ['陆雨桐', '女', 1994, '320508', 5],
  ['钱振华', '男', 1978, '320583', 10],
  ['江映雪', '女', 1991, '320571', 7],
  ['范思远', '男', 1986, '310104', 14],
  ['唐可欣', '女', 1993, '310115', 11],
  ['姚嘉木', '男', 1990, '330106', 20],
  ['白若溪', '女', 1988, '110105', 15],
  ['汪启明', '男', 1984, '440305', 22],
  ['朱美玲', '女', 1980, '320506', 17],
  ['戴春燕', '女', 1983, '320507', 25],
  ['费长青', '男', 1976, '320508', 24],
  ['卫东升', '男', 1985, '320571', 28],
  ['马卫国', '男', 1987, '320508', 30],
  ['孙巧云', '女', 1979, '320505', 29],
  ['丁一平', '男', 1981, '320506', 32],
  ['蒋志强', '男', 1990, '320571', 34],
  ['许大海', '男', 1974, '320507', 36],
  ['吕秀珍', '女', 1977, '320508', 31],
  ['韩小军', '男', 1992, '320583', 38],
  ['郝建设', '男', 1973, '310104', 50],
  ['倪红梅', '女', 1982, '330106', 33],
  ['施国平', '男', 1980, '320509', 42],
]

/**
 * Month and day repeat every nine entries and always have two digits: index 11 with the year 1983
 * gives 1983-03-12.
 */
export const addNeighbours = () =>
  neighbours.forEach(([nickname, sex, birthYear, regionCode, face], index) =>
    addPerson({
      nickname,
      sex,
      regionCode,
      phone: String(FIRST_PHONE + index),
      birthday: `${birthYear}-0${(index % 9) + 1}-1${index % 9}`,
      header: `/seed/faces/${String(face).padStart(2, '0')}.jpg`,
    }),
  )

/** Finds a user by name, or a test user by number. */
export const findUser = (name: string | number): Person =>
  typeof name === 'number'
    ? seededPerson(name)
    : people.first({ phone: String(FIRST_PHONE + neighbours.findIndex(([nickname]) => nickname === name)) })!
