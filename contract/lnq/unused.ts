/** Paths that have a name in the app but no page that calls them: what they take is still free. */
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
    /** A PNG, not JSON. */
    'GET /app/generateQRCode': { answer: Blob }
    'GET /app/shareLink': { answer: unknown }
    'GET /invite/getInviteLink': { answer: unknown }
    'POST /invite/bind': { ask: Free; answer: unknown }
    'GET /invite/statistics': { answer: unknown }
  }
}
