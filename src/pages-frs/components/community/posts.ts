import type { CommunityPost } from 'contract/frs/community'
import { toastError } from '@/common/responses'
import { urlsIn } from '@/common/formats'
import { broadcast, onBroadcast } from '@/common/handover'
import { needLogin } from '@/common/session'
import type pagedList from '@/components/list/paged-list.vue'
import { requsetFrs } from '@/utils/requset'

declare module '@/common/handover' {
  interface Events {
    /** A post was liked or unliked. */
    huatiZan: Pick<CommunityPost, 'id' | 'like' | 'vaxiSubjectReplyLikeEntity'>
    /** The current number of comments on a post. */
    huatiPingLun: Pick<CommunityPost, 'id' | 'commentCount'>
    /** A post was published. */
    fatieSuccess: true
  }
}

const saving = new Set<string>()

/** Likes or unlikes a post. */
export async function clickZan(post: CommunityPost) {
  const { id, like, vaxiSubjectReplyLikeEntity: own } = post
  if (!needLogin('toast') || saving.has(id)) return
  saving.add(id)
  const url = 'vaxisubjectreplylike'
  try {
    if (own) await requsetFrs({ url, method: 'DELETE', data: [own.id] })
    const entity = own ? null : (await requsetFrs({ url, data: { subjectReplyId: id } })).data
    const change = { like: Number(like ?? 0) + (own ? -1 : 1), vaxiSubjectReplyLikeEntity: entity }
    Object.assign(post, change)
    broadcast('huatiZan', { id, ...change })
  } catch (refusal) {
    toastError(refusal)
  } finally {
    saving.delete(id)
  }
}

/** Keeps the likes and comment counts of posts in a list up to date. */
export function syncPosts(list: () => InstanceType<typeof pagedList>) {
  onBroadcast('huatiZan', (change) => list().patch(change.id, change))
  onBroadcast('huatiPingLun', (change) => list().patch(change.id, change))
}

export const picturesOf = ({ img }: Pick<CommunityPost, 'img'>) => urlsIn(img)
