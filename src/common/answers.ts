import { toast } from '@/platform/dialogs'
import type { Body } from '@/utils/client'

/** Every backend says 0 or 200 for a success, as a number or a text; no answer is none. */
export const succeeded = (answer?: Pick<Body, 'code'>): boolean =>
  Boolean(answer) && [0, 200].includes(Number(answer!.code))

/** What was asked for. A refusal is thrown, so that a page meets it as it meets a lost line. */
export function dataOf<T>(answer: Pick<Body<T>, 'code' | 'data'>): T {
  if (!succeeded(answer)) throw answer
  return answer.data
}

/** Why something was not done, in the backend's words; without an answer the network is to blame. */
export function tellFailure(answer?: Partial<Body>): undefined {
  void toast(answer?.msg || answer?.message || '网络异常，请重试')
}
