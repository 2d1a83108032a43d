/** Endpoints that the app's API module defines but no page calls. Their data has no fixed type yet. */
export type Free = Record<string, unknown>

declare module 'contract' {
  interface Dating {
    'POST /sys/login': { ask: Free; answer: unknown }
    'POST /sys/loginByPassword': { ask: Free; answer: unknown }
    'POST /sys/loginByTelPwd': { ask: Free; answer: unknown }
    'POST /sys/wxLogin': { query: { userAppId: string; code: string }; answer: unknown }
    'POST /settled/add': { ask: Free; answer: unknown }
    'GET /msg/unreadCount': { answer: unknown }
    'GET /almanac/get': { ask: { queryDate: string }; answer: unknown }
    'POST /image/upload': { ask: Free; answer: unknown }
    'POST /file/upload': { ask: Free; answer: unknown }
    /** Returns a PNG image, not JSON. */
    'GET /app/generateQRCode': { answer: Blob }
    'GET /app/shareLink': { answer: unknown }
    'GET /invite/getInviteLink': { answer: unknown }
    'POST /invite/bind': { ask: Free; answer: unknown }
    'GET /invite/statistics': { answer: unknown }
  }
}
