/** Articles of the mini-apps, as the account backend passes them on in the words of their own backends. */

/** Services: a tip for daily life. */
export interface LifeTip {
  id: string
  header: string
  nickname: string
  createTime: string
  title: string
  content: string
  /** 1 a video, 0 pictures. */
  leixing: 0 | 1
  /** The video's cover. */
  image: string
  pictureList: string[]
}

/** Children's: a parent's question or answer, as HTML. */
export interface ParentingQuestion {
  id: string
  createId: string
  userImg: string
  createName: string
  createTime: string
  title: string
  text: string
  coverImg: string
}
export interface ParentingTopic {
  classifyId: number
  classifyName: string
}

/** Family roots: a folk story. */
export interface FolkStory {
  id: string
  /** In the favourites the story's id. */
  articleId?: string
  type: string
  title: string
  abs: string
  articleContent: string
  coverImage: string
  createTime: string
}

/** Dating: a post on the square. */
export interface SquarePost {
  squareId: string
  headImage: string
  nickName: string
  createDate: string
  content: string
  squareFiles: { url: string; thumbUrl: string }[]
}

interface Doctor {
  name: string
  position: string
}
interface HealthText {
  id: string
  title: string
  content: string
  image: string
}
/** One of the two is there. */
export interface Dated {
  createDate?: string
  createTime?: string
}
/** Medicine: an article by a doctor or nurse. Who has left has no entity any more. */
export interface HealthArticle extends HealthText, Dated {
  zvraUserEntity: { header: string } | null
  zvraDoctorDetailEntity: Doctor | null
}
export interface FavouriteHealthArticle extends Dated {
  articleId: string
  articleEntity: HealthText
  userEntity: { header: string; zvraDoctorDetailEntity: Doctor | null } | null
}
