import { openAsBlob } from 'node:fs'
import { basename } from 'node:path'
import { Refusal, Reply } from '../shared/request/area'
import { isLocal } from '../shared/request/local-address'

const MAX_WAIT_MS = 120_000

/** Returns the text of a recording as the message of the response. */
export async function transcribe(file: string): Promise<Reply> {
  const { SPEECH_URL, SPEECH_MODEL = '' } = process.env
  // Nobody has agreed to send their voice to another server.
  if (!SPEECH_URL || !isLocal(SPEECH_URL)) throw new Refusal('这里没有连接语音识别，请打字提问')
  const body = new FormData()
  body.append('file', await openAsBlob(file), basename(file))
  body.append('model', SPEECH_MODEL)
  try {
    const signal = AbortSignal.timeout(MAX_WAIT_MS)
    const response = await fetch(SPEECH_URL.replace(/\/*$/, '/audio/transcriptions'), {
      method: 'POST',
      body,
      signal,
      redirect: 'error',
    })
    if (!response.ok) throw new Error(`The speech recognition responds with status ${response.status}.`)
    const { text } = (await response.json()) as { text?: string }
    return new Reply(String(text ?? '').trim())
  } catch (error) {
    console.error(error)
    throw new Refusal('语音识别暂时用不了，请打字提问')
  }
}
