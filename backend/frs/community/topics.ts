/*
 * Holds the topics that posts belong to and serves them as a list or one by one. The number of
 * participants isn't stored in the topic but counted from `participants`, which is filled when
 * somebody publishes a post.
 */
import type { CommunityTopic } from 'contract/frs/community'
import { area, pagination, Refusal } from '../../shared/request/area'
import { marks } from '../../shared/store/marks'
import { table, type Row } from '../../shared/store'

const { publicRoute } = area('frs')

interface Topic extends Row {
  subject: string
  img: string
  isHot: 0 | 1
}
export const topics = table<Topic>('community_topics')
export const participants = marks('community topic')

const topicOf = ({ id, subject, img, isHot }: Topic): CommunityTopic => ({
  id,
  subject,
  img,
  isHot,
  count: participants.count(id),
})
export function requireTopic(id: unknown): Topic {
  const topic = topics.get(String(id))
  if (!topic) throw new Refusal('话题不存在')
  return topic
}

publicRoute('GET vaxisubject/list', ({ data }) =>
  topics.find({}, { by: 'isHot', newest: true, ...pagination(data) }).map(topicOf),
)
// The pattern `:id` would also fit the path of the list, which is registered before it.
publicRoute('GET vaxisubject/:id', ({ context }) => topicOf(requireTopic(context.req.param('id'))))
