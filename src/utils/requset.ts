import { BASE_URL } from './base-url'
import { client } from './client'

/** Services backend: success is `code` 0. */
export const requset = client({ root: BASE_URL.vq })
/** Business root with education ("dvq/…") and medicine ("zvra/…"): resolves only with a success. */
export const requsetFrs = client({ root: BASE_URL.frs, judge: ({ code }) => code === 0, onlyJson: true })
/** Family-roots backend: success is `code` 200, 500 says that nothing exists yet. */
export const requsetKvr = client({ root: BASE_URL.kvr })
/** Account backend: success is `code` 200 or "200". */
export const requsetVj = client({ root: BASE_URL.vj, onlyJson: true })
