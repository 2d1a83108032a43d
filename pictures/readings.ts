/*
 * Turns the texts in `recordings` into MP3 files under `public/seed/readings`. A text goes through
 * `speak`, which has espeak-ng write a WAV file, and then through ffmpeg in `read`, which
 * compresses it. `drawReadings` first deletes stale files, then lets several workers share the
 * entries and one temporary folder.
 */
import { execFile } from 'node:child_process'
import { existsSync, mkdirSync, mkdtempSync, readdirSync, rmSync } from 'node:fs'
import { availableParallelism, tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { promisify } from 'node:util'
import { parsePoems } from '../backend/seed/learning/poems'
import { parseWords } from '../backend/seed/learning/english'
import { recordings, type Voice } from '../backend/seed/learning/recordings'

const run = promisify(execFile)

/** Correct pronunciation of characters in old verse and names. */
const PRONUNCIATIONS: Record<string, string> = {
  朝露: 'zhāo lù',
  老大徒: 'lǎo dà tú',
  相与还: 'xiāng yǔ huán',
  还来就: 'huán lái jiù',
  人未还: 'rén wèi huán',
  终不还: 'zhōng bù huán',
  一日还: 'yī rì huán',
  照我还: 'zhào wǒ huán',
  少小离家: 'shào xiǎo lí jiā',
  飞将在: 'fēi jiàng zài',
  返景: 'fǎn yǐng',
  朝雨: 'zhāo yǔ',
  朝辞: 'zhāo cí',
  汉塞: 'hàn sài',
  冰塞川: 'bīng sè chuān',
  燕然: 'yān rán',
  斗十千: 'dǒu shí qiān',
  只在此: 'zhǐ zài cǐ',
  只隔: 'zhǐ gé',
  只缘: 'zhǐ yuán',
  只留: 'zhǐ liú',
  密密缝: 'mì mì féng',
  满皇都: 'mǎn huáng dū',
  鳜鱼: 'guì yú',
  风簸: 'fēng bǒ',
  没马蹄: 'mò mǎ tí',
  何时了: 'hé shí liǎo',
  才了蚕桑: 'cái liǎo cán sāng',
  应犹在: 'yīng yóu zài',
  宫阙: 'gōng què',
  应笑我: 'yīng xiào wǒ',
  生当作: 'shēng dāng zuò',
  应怜: 'yīng lián',
  那得清: 'nǎ dé qīng',
  亡赖: 'wú lài',
  忽见: 'hū xiàn',
  低见牛羊: 'dī xiàn niú yáng',
  的卢: 'dí lú',
  坚劲: 'jiān jìng',
  重抖擞: 'chóng dǒu sǒu',
  曲项: 'qū xiàng',
  九曲: 'jiǔ qū',
  钟鼓乐之: 'zhōng gǔ lè zhī',
  卷地风: 'juǎn dì fēng',
  兴尽: 'xìng jìn',
  曾几: 'zēng jǐ',
}

/** Converts Chinese to pinyin with tone numbers, which the speech program needs. */
async function toPinyin(text: string): Promise<string> {
  // Not in package.json, so install it first: `npm install --no-save pinyin-pro`.
  const library = 'pinyin-pro'
  // The package is loaded only when Chinese text is spoken, and keeping its name in a variable
  // stops the type checker from looking for it.
  const { customPinyin, pinyin } = await import(library)
  customPinyin(PRONUNCIATIONS)
  // The library marks the neutral tone with 0, while the speech program gets 5 for it: `le0`
  // becomes `le5`.
  return pinyin(text, { toneType: 'num', nonZh: 'consecutive' }).replace(/0\b/g, '5')
}

const PACE: Record<Voice, string> = { cmn: '150', 'en-gb': '135', 'en-us': '135' }

export async function speak(text: string, voice: Voice, wave: string) {
  // Mandarin goes as pinyin to a voice that reads pinyin, but its pace is still looked up under
  // `cmn`.
  const [name, spokenText] = voice === 'cmn' ? ['cmn-latn-pinyin', await toPinyin(text)] : [voice, text]
  await run('espeak-ng', ['-v', name, '-s', PACE[voice], '-w', wave, spokenText])
}

async function read(address: string, text: string, voice: Voice, folder: string) {
  const file = 'public' + address
  // Only existence counts. If a text changes under the same address, delete the old file to get a
  // new recording.
  if (existsSync(file)) return
  mkdirSync(dirname(file), { recursive: true })
  // Slashes become dashes so that the files of parallel workers can lie side by side without
  // subfolders.
  const wave = join(folder, address.replaceAll('/', '-') + '.wav')
  await speak(text, voice, wave)
  await run('ffmpeg', ['-y', '-v', 'error', '-i', wave, '-ar', '16000', '-ac', '1', '-b:a', '16k', file])
  rmSync(wave)
}

/**
 * Creates recordings of poems, words and sentences, unless they exist. Deletes recordings that are no longer used.
 * Needs espeak-ng and ffmpeg.
 */
export async function drawReadings() {
  // The results are ignored. Both calls have to come before `recordings` is read, because files it
  // doesn't list are deleted next.
  parsePoems()
  parseWords()
  for (const name of readdirSync('public/seed/readings', { recursive: true, encoding: 'utf8' })) {
    if (name.endsWith('.mp3') && !recordings.has(`/seed/readings/${name}`)) rmSync(`public/seed/readings/${name}`)
  }
  const folder = mkdtempSync(join(tmpdir(), 'readings-'))
  const waiting = [...recordings]
  const work = async () => {
    // `pop` is synchronous, so no two workers get the same entry. On an empty list it gives
    // undefined, which ends the loop.
    for (let next = waiting.pop(); next; next = waiting.pop()) await read(next[0], next[1].text, next[1].voice, folder)
  }
  await Promise.all(Array.from({ length: availableParallelism() }, work))
  rmSync(folder, { recursive: true })
}
