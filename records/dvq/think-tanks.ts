/** Type of a lesson that is a video. Others have slides. */
export const VIDEO = '视频'
