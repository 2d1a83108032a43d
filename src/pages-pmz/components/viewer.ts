import { needLogin } from '@/common/session'

/** The three pages that play videos. Where what they share differs, it goes by this. */
export type Viewer = 'feed' | 'list' | 'single'

/** False, and told in the way of the page, when a guest likes, writes or gives something there. */
export const mayAct = (viewer: Viewer) => needLogin(viewer === 'list' ? 'toast' : 'page')
