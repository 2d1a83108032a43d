/** A knowledge point that is a film; what isn't one has slides. */
export const FILM = '视频'
