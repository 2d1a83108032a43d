import './families'
import './video-comments'
import { articleLikes, remarks } from '../../pmz/articles'
import { noteComment, noteLike } from '../../pmz/interaction-log'
import { videoComments, videoLikes, videos } from '../../pmz/videos'
import { seed } from '../../shared/store/seeds'
import { articles } from '../../shared/text/articles'

/** Adds likes and comments to the lists of both users. */
seed(() => {
  for (const film of videos.find()) {
    const target = { about: 'video' as const, ...film }
    for (const by of videoLikes.usersOf(film.id)) noteLike(by, target, videoLikes.markedAt(by, film.id))
    for (const comment of videoComments.list(film.id))
      for (const said of [comment, ...videoComments.replies(comment.id)]) noteComment(said, target)
  }
  for (const article of articles.find({ area: 'pmz' })) {
    const target = { about: 'article' as const, ...article }
    for (const by of articleLikes.usersOf(article.id)) noteLike(by, target, articleLikes.markedAt(by, article.id))
    for (const comment of remarks.list(article.id)) noteComment(comment, target)
  }
})
