/** Data of endpoints that no page uses. */
export type Free = Record<string, unknown>

declare module 'contract' {
  interface Dating {
    'POST /sys/login': { request: Free; response: unknown }
    'POST /sys/loginByPassword': { request: Free; response: unknown }
    'POST /sys/loginByTelPwd': { request: Free; response: unknown }
    'POST /sys/wxLogin': { query: { userAppId: string; code: string }; response: unknown }
    'POST /settled/add': { request: Free; response: unknown }
    'GET /msg/unreadCount': { response: unknown }
    'GET /almanac/get': { request: { queryDate: string }; response: unknown }
    'POST /image/upload': { request: Free; response: unknown }
    'POST /file/upload': { request: Free; response: unknown }
    /** Returns a PNG image, not JSON. */
    'GET /app/generateQRCode': { response: Blob }
    'GET /app/shareLink': { response: unknown }
    'GET /invite/getInviteLink': { response: unknown }
    'POST /invite/bind': { request: Free; response: unknown }
    'GET /invite/statistics': { response: unknown }
  }
}
