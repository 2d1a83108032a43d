/*
 * Fills the interaction log from likes and comments that other seeds have stored. Those seeds are
 * imported first, because only what exists by then is recorded.
 */
import './families'
import './video-comments'
import { articleLikes, articleComments } from '../../pmz/articles'
import { recordComment, recordLike } from '../../pmz/interaction-log'
import { videoComments, videoLikes, videos } from '../../pmz/videos'
import { seed } from '../../shared/store/seeds'
import { articles } from '../../shared/text/articles'

seed(() => {
  for (const video of videos.find()) {
    const target = { about: 'video' as const, ...video }
    // Passes on the time of the original like, so the log doesn't date it to the seeding.
    for (const by of videoLikes.usersOf(video.id)) recordLike(by, target, videoLikes.markedAt(by, video.id))
    // Replies are fetched for each comment and logged right after it.
    for (const comment of videoComments.list(video.id))
      for (const entry of [comment, ...videoComments.replies(comment.id)]) recordComment(entry, target)
  }
  for (const article of articles.find({ area: 'pmz' })) {
    const target = { about: 'article' as const, ...article }
    for (const by of articleLikes.usersOf(article.id)) recordLike(by, target, articleLikes.markedAt(by, article.id))
    for (const comment of articleComments.list(article.id)) recordComment(comment, target)
  }
})
