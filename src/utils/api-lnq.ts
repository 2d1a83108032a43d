/*
 * Turns each backend operation into a typed function, so that callers need to know neither paths
 * nor where a parameter goes. Most functions pass their arguments straight to the shared HTTP
 * helpers: a record becomes the body of a POST, single values go into the query or, encoded, into
 * the path. Two helpers change the outcome: one turns a refusal for lack of data into null, the
 * other repeats a toggle that went the wrong way. File uploads use helpers of their own, and the
 * QR code is fetched directly because its response is an image.
 */
import type { RequestData, Dating } from 'contract'
import type { PayType } from 'contract/lnq/orders'
import type { Id } from 'contract/values'
import type { ProtocolCode } from 'contract/lnq/settings'
import { dataIfFound } from '@/common/responses'
import { hideLoading, showLoading } from '@/platform/dialogs'
import { storage } from '@/platform/storage'
import { BASE_URL } from './base-url'
import { IMAGE_TIMEOUT_MS, type RequestKeys } from './client'
import type { UploadOptions } from '@/platform/network'
import { del, get, post, upload, uploadfrs } from './http-lnq'

/**
 * Used for login, binding and unbinding alike, so that the three name the same app. The fallback
 * applies only if the variable is not defined; an empty one is kept.
 */
const WECHAT_APP = import.meta.env.VITE_WECHAT_APP ?? 'novaru'

type OnProgress = UploadOptions['onProgress']
/**
 * Looks up what an operation accepts by its method and path, such as 'POST /block/save'. If the
 * contract changes, callers that pass the old fields no longer compile.
 */
type Sent<Key extends keyof Dating> = RequestData<Dating[Key]>
/**
 * Keeps an id within its path segment: 'a/b' becomes 'a%2Fb' and cannot lead to another path.
 */
const part = (value: Id) => encodeURIComponent(value)
/** Returns `null` as data if the backend refuses the request because there is nothing to return. */
const orNone = async <Data>(call: Promise<{ code: number; data: Data }>) => ({
  code: 200,
  data: (await dataIfFound(call)) ?? null,
})

/**
 * The refresh token travels in a header, and the body stays empty. Errors are not shown to the
 * user, so the caller has to handle a failed refresh.
 */
export const refreshTokenApi = (refreshToken: string) =>
  post('/sys/refreshToken', {}, { header: { refreshToken }, hideErrorTip: true })
export const loginByCode = (record: Sent<'POST /sys/login'>) => post('/sys/login', record)
export const loginByPassword = (record: Sent<'POST /sys/loginByPassword'>) => post('/sys/loginByPassword', record)
export const loginByTelAndPassword = (record: Sent<'POST /sys/loginByTelPwd'>) => post('/sys/loginByTelPwd', record)
/**
 * The second argument of post is the body and the third holds the options, so the empty object is
 * needed to pass a query.
 */
export const wechatLogin = ({ code }: { code: string }) =>
  post('/sys/wxLogin', {}, { query: { userAppId: WECHAT_APP, code } })
export const sendVerifyCode = (tel: Id) => post(`/sys/code/${part(tel)}`)
export const forgetPassword = (record: Sent<'POST /sys/forgetPassword'>) => post('/sys/forgetPassword', record)
export const setPassword = (password: string) => post('/user/setPassword', {}, { query: { password } })
export const updatePassword = ({ oldPassword, newPassword }: Record<'oldPassword' | 'newPassword', string>) =>
  post('/user/updatePassword', {}, { query: { oldPassword, newPassword } })
export const bindPhone = ({ tel, code }: Record<'tel' | 'code', string>) =>
  post('/user/bindTel', {}, { query: { tel, code } })
export const bindWechat = (code: string) => post('/user/bindWeChat', {}, { query: { userAppId: WECHAT_APP, code } })
export const unbindWechat = () => post('/user/unbindWeChat', {}, { query: { userAppId: WECHAT_APP } })
export const loginOut = () => post('/user/logout')

export const getUserInfo = () => get('/user/getMyInfo')
export const updateUserInfo = (record: Sent<'POST /user/update'>) => post('/user/update', record)
export const getPartnerCriteria = (userId: Id) => get(`/user/getRequireById/${part(userId)}`)
export const updateMyPartnerCriteria = (record: Sent<'POST /user/addOrUpdateRequire'>) =>
  post('/user/addOrUpdateRequire', record)
export const renxiangshenhe = (imgUrl: string) => get('/user/renxiangshenhe', { imgUrl })
export const getPhotoList = () => get('/user/queryMyPhotos')
export const uploadPersonalPhoto = (record: Sent<'POST /user/uploadPhoto'>) => post('/user/uploadPhoto', record)
export const deleteImage = (photoId: Id) => post('/user/removePhoto', {}, { query: { photoId } })
export const addMyWechat = (wx: string) => post('/user/addWx', {}, { query: { wx } })
export const userSettled = () => post('/user/removeSingle')
export const getUserRole = () => post('/user/getUserAllRole')

export const getRegion = () => get('/region/getRegion')
export const getHomeBanner = () => get('/home/homeBanner')
export const getHomeList = (record: Sent<'POST /user/page'>) => post('/user/page', record)

export const getUserDetail = (userId: Id) => get('/user/baseInfo', { userId })
/**
 * Sends the same request as getUserDetail, plus role: 1.
 */
export const ylgetUserDetail = (userId: Id) => get('/user/baseInfo', { userId, role: 1 })
/**
 * The same request as getUserDetail, but without an error message, for callers that deal with a
 * refusal themselves.
 */
export const getBaseInfoCheck = (userId: Id) => get('/user/baseInfo', { userId }, { hideErrorTip: true })
/**
 * Reads /user/userInfo, not the /user/baseInfo of the three functions above, so it cannot simply
 * replace them.
 */
export const getUserDetailByUserId = (userId: Id) => get('/user/userInfo', { userId })
/**
 * If there is no match to return, callers get code 200 with null as data, so they have to check
 * the data and not only catch errors.
 */
export const matchUserPageQuery = () => orNone(get('/user/matchUserPageQuery'))
export const getPreciseMatch = (record: Sent<'POST /user/matchUserPage'>) => post('/user/matchUserPage', record)
export const kstdUserPage = (record: Sent<'POST /user/kstdUserPage'>) => post('/user/kstdUserPage', record)
export const blockSave = (record: Sent<'POST /block/save'>) => post('/block/save', record)
export const reportUser = (record: Sent<'POST /report/report'>) => post('/report/report', record)
export const appealAccount = (record: Sent<'POST /user/appeal'>) => post('/user/appeal', record)
export const addAdvice = (record: Sent<'POST /user/addAdvice'>) => post('/user/addAdvice', record)

export const getFriendList = () => get('/friend/list')
/**
 * Requests the same list as getFriendList, so a change to the path concerns both.
 */
export const getChatList = () => get('/friend/list')
export const addFriend = (friendId: Id) => post('/friend/add', {}, { query: { friendId } })
export const sendMessage = (record: Sent<'POST /message/private/send'>) => post('/message/private/send', record)
/**
 * Without messages to return, the data is null and not an empty list, so callers need a default
 * before they loop over it.
 */
export const getChatHistory = (record: Sent<'GET /message/private/history'>) =>
  orNone(get('/message/private/history', record))
/**
 * Not wrapped in orNone, so a refusal rejects here, unlike in getChatHistory.
 */
export const historyLiebiao = (record: Sent<'GET /message/private/historyLiebiao'>) =>
  get('/message/private/historyLiebiao', record)
export const loadOfflineMessage = (minId: number) => get('/message/private/loadOfflineMessage', { minId })
export const markMessageRead = (friendId: Id) => get('/message/private/read', { friendId })
export const toHello = () => get('/user/toHello')

/**
 * Repeats a request that adds or removes something, if the result is the opposite of what the user wants: the app may
 * have shown an old state.
 */
async function toggleTo<T extends { data: boolean }>(isWanted: boolean, toggle: () => Promise<T>): Promise<T> {
  // If this first call fails, the error goes to the caller and nothing is repeated.
  const response = await toggle()
  // Example: the app shows no like although there is one, and the user taps to like. The first
  // call removes it and returns false, which is the opposite of the wanted true, so the second
  // call adds it again. The comparison is strict, so an answer without a boolean causes no
  // repetition, and there are two calls at most.
  return response.data === !isWanted ? toggle() : response
}

/**
 * isWanted is the state the user wants to reach, not the one shown before the tap. The backend's
 * answer must be true when the user is collected, or toggleTo would undo a correct result.
 */
export const collectUser = (userId: Id, isWanted: boolean) =>
  toggleTo(isWanted, () => post('/collect/addOrDel', {}, { query: { userId } }))
/**
 * An empty collection may come back as null. The two lists below are not wrapped and reject if the
 * backend refuses.
 */
export const getMyCollectList = () => orNone(get('/collect/myCollect'))
export const getMyCollectTeacherList = () => get('/collect/collectedTeacher')
export const getWhoCollectMe = () => get('/collect/collected')
/**
 * The default lets callers leave out the filter, as in getMyVisitList below.
 */
export const getVisitorList = (record: Sent<'GET /visit/visit'> = {}) => get('/visit/visit', record)
export const getMyVisitList = (record: Sent<'GET /visit/myVisit'> = {}) => get('/visit/myVisit', record)
export const getVisitTeacherList = () => get('/teacher/visitTeacher')

export const applyViewPhoneOrWechat = (record: Sent<'POST /user/applyUserInfo'>) => post('/user/applyUserInfo', record)
export const getPageApplyUserInfo = (record: Sent<'POST /user/applyPage'>) => post('/user/applyPage', record)
export const getMyWechat = (record: Sent<'POST /user/myApplyPage'>) => post('/user/myApplyPage', record)
/**
 * One operation settles a request either way. The type admits only the statuses 2 and 3, so
 * another number fails to compile.
 */
export const getApplyUserInfoById = (applyId: Id, status: 2 | 3) =>
  post('/user/passApply', {}, { query: { applyId, status } })
export const applyExchangePhoto = (userId: Id) => get('/user/exchangePhoto', { userId })
export const confirmExchangePhoto = (exchangeId: Id) => get('/user/confirmExchange', { exchangeId })
/**
 * Differs from confirmExchangePhoto in two ways: it is a POST with the id in the query, and its
 * errors are not shown to the user.
 */
export const refuseExchangePhoto = (exchangeId: Id) =>
  post('/user/refuseExchange', {}, { query: { exchangeId }, hideErrorTip: true })
export const getExchangePhotoList = (record: Sent<'POST /user/exchangePage'>) => post('/user/exchangePage', record)
export const getMyExchangePhotoList = (record: Sent<'POST /user/myExchangePage'>) =>
  post('/user/myExchangePage', record)
export const getOtherPhotoList = (userId: Id) => get('/user/previewPhoto', { userId })

export const getSquareList = (record: Sent<'POST /square/page'>) => post('/square/page', record)
export const squaresByUserId = (userId: Id) => get('/square/squaresByUserId', { userId })
/**
 * Here squareId is a fixed part of the path, and the id itself goes into the query. The functions
 * below put the id into the path.
 */
export const getSquareDetail = (squareId: Id, userId: Id) => get('/square/squareId', { squareId, userId })
export const getSquareLikeCount = (squareId: Id) => post(`/square/shareOrLikeNumber/${part(squareId)}`)
export const getSquareLikeList = (record: Sent<'POST /square/shareOrLikeList'>) =>
  post('/square/shareOrLikeList', record)
/**
 * Works like collectUser: the answer must be true when the post is liked, so that toggleTo can
 * compare it with isWanted.
 */
export const likeOrCancelLike = (squareId: Id, isWanted: boolean) =>
  toggleTo(isWanted, () => post(`/square/likeOrCancel/${part(squareId)}`))
/**
 * A failed share count is not reported to the user, but the promise still rejects, so callers have
 * to catch it.
 */
export const shareSquare = (squareId: Id) => post(`/square/share/${part(squareId)}`, {}, { hideErrorTip: true })
export const deleteSquare = (squareId: Id) => post(`/square/delById/${part(squareId)}`)
export const publishTeacherSquare = (record: Sent<'POST /teacher/publish'>) => post('/teacher/publish', record)
export const getInteractionMessages = (record: Sent<'POST /user/interactionMessages'>) =>
  post('/user/interactionMessages', record)
export const getSquareComments = (squareId: Id) => get(`/squareComment/comments/${part(squareId)}`)
export const getSquareCommentReplies = (commentId: Id) => get(`/squareComment/comments/replies/${part(commentId)}`)
export const getSquareCommentDetail = (commentId: Id) => get(`/squareComment/comments/detail/${part(commentId)}`)
/** Shows no error toast, as the comment may have been stored although the request failed. */
export const saveSquareComment = (record: Sent<'POST /squareComment/comments'>) =>
  post('/squareComment/comments', record, { hideErrorTip: true })
/**
 * Uses the same method and path as saveSquareComment, so only the record can tell the two apart.
 * Unlike there, errors are shown.
 */
export const updateSquareComment = (record: Sent<'POST /squareComment/comments'>) =>
  post('/squareComment/comments', record)
/**
 * The one function here that sends a DELETE request; deleteSquare and deleteImage use POST.
 */
export const deleteSquareComment = (commentId: Id) => del(`/squareComment/comments/${part(commentId)}`)
export const grabBall = () => get('/ball/get')
export const throwBall = () => get('/ball/send')
export const isshowgrabBall = () => get('/ball/is/get')
export const isshowthrowBall = () => get('/ball/is/send')

export const getEmotionTeacherList = (record: Sent<'POST /teacher/page'>) => post('/teacher/page', record)
export const getEmotionTeacherDetail = (teacherId: Id) => get('/teacher/getTeacherById', { teacherId })
export const getRandomEmotionTeacher = () => post('/teacher/randomTeacher')

export const getMemberLevel = () => get('/grade/list')
export const getMemberPrice = () => get('/vip/vipPrice')
/**
 * For a user without membership data the result is null and not an error.
 */
export const getPersonalMember = () => orNone(get('/vip/myVipInfo'))
export const getVipUserPermission = () => post('/vip/userPermission')
/**
 * The parameters belong in the query, so their type is taken from the contract's query and not
 * from Sent.
 */
export const becomeMember = (query: Dating['POST /vip/buyVip']['query']) => post('/vip/buyVip', {}, { query })
export const getMyGold = () => get('/coin/myCoin')
export const getGoldDetail = (record: Sent<'POST /coin/myCoinDetailsPage'>) => post('/coin/myCoinDetailsPage', record)
export const getGoldPayment = (orderId: Id) => get('/user/coinCount', { orderId })

/**
 * Puts the order and the way of paying into the query and adds the caller's request options for
 * this one call. payOrder sends the same request from a ready-made query, without further options.
 */
export const goPay = (orderId: Id, payType: PayType, keys: RequestKeys = {}) =>
  post('/order/pay', {}, { query: { orderId, payType }, ...keys })
export const payOrder = (query: Dating['POST /order/pay']['query']) => post('/order/pay', {}, { query })
export const getOrderById = (orderId: Id) => get(`/order/getById/${part(orderId)}`)
/**
 * The same request as getOrderById, so the two have to change together.
 */
export const getOrderInfo = (orderId: Id) => get(`/order/getById/${part(orderId)}`)
export const refreshOrderStatus = (orderId: Id) => post('/order/query', {}, { query: { orderId } })
/**
 * The same request as refreshOrderStatus. Both ask with POST for one order, whose id is in the
 * query.
 */
export const refreshPayStatus = (orderId: Id) => post('/order/query', {}, { query: { orderId } })
export const getPayType = (record: Sent<'GET /param/paywayList'>) => get('/param/paywayList', record)
export const getPayAccountInfo = () => get('/wallet/bankcardList')
export const submitVoucher = (record: Sent<'POST /order/transImgList'>) => post('/order/transImgList', record)
/**
 * Posts to the same path as submitVoucher, so calling both for one voucher sends it twice.
 */
export const uploadVoucher = (record: Sent<'POST /order/transImgList'>) => post('/order/transImgList', record)

export const realNameAuthentication = (record: Sent<'POST /user/userAuth'>) => post('/user/userAuth', record)
export const updateRealNameAuthentication = (record: Sent<'POST /user/updateUserAuth'>) =>
  post('/user/updateUserAuth', record)
export const getRealNameAuthentication = () => get('/user/myUserAuth')
/**
 * The side is left out of the body if the caller does not name one. Image recognition gets its own
 * time limit, IMAGE_TIMEOUT_MS.
 */
export const recognizeIdCard = (imageUrl: string, side?: 'face' | 'back') =>
  post('/user/ocrIdcard', side ? { imageUrl, side } : { imageUrl }, { timeout: IMAGE_TIMEOUT_MS })

export const applyYuelao = (record: Sent<'POST /match/apply'>) => post('/match/apply', record)
export const getYuelaoPayment = () => get('/match/myApply')
export const getYuelaoCert = () => get('/match/myCert')
export const getProxyCert = () => get('/proxy/myCert')
export const publishYuelaoInfo = (record: Sent<'POST /match/addOrUpdate'>) => post('/match/addOrUpdate', record)
export const publishYuelaoReqInfo = (record: Sent<'POST /match/addOrUpdateRequire'>) =>
  post('/match/addOrUpdateRequire', record)
export const getYuelaoList = (record: Sent<'POST /match/myUserPage'>) => post('/match/myUserPage', record)
export const getMyBuyUserList = (record: Sent<'POST /match/buyUserPage'>) => post('/match/buyUserPage', record)
export const getBuyInfoPrice = () => get('/match/buyUserCost')
export const buyUserInfo = (record: Sent<'POST /match/buyUserInfo'>) => post('/match/buyUserInfo', record)
export const getMyTeamList = (record: Sent<'POST /team/myTeam'>) => post('/team/myTeam', record)
export const getMonthAndDayNew = () => post('/team/userCount', {}, { query: { userType: 1 } })
export const getInformationAssistant = () => post('/assistant/message', {}, { query: { type: 2 } })

/**
 * Shares its path with getInformationAssistant above; only the type, 1 here and 2 there, separates
 * the two answers.
 */
export const getAssistantId = () => post('/assistant/message', {}, { query: { type: 1 } })
export const getOrderToAssistant = () => post('/settled/mySeettled')
export const addSettled = (record: Sent<'POST /settled/add'>) => post('/settled/add', record)
export const getProtocolContent = (proCode: ProtocolCode) => get('/protocol/getProtocolByCode', { proCode })
/**
 * userType is fixed at 1, so callers choose only the page and its size.
 */
export const getSystemMessage = ({ size, page }: { size: number; page: number }) =>
  get('/msg/page', { userType: 1, size, page })
export const getMessageUnreadCount = () => get('/msg/getMsgCount')
/**
 * Asks another path than getMessageUnreadCount, so the two counts need not agree and should not be
 * swapped.
 */
export const getUnreadMessageCount = () => get('/msg/unreadCount')
export const getAlmanacData = (queryDate: string) => get('/almanac/get', { queryDate })

/** `paper` makes the file private, for example in an album or a conversation. */
export const uploadImageFile = (file: Blob, { paper }: { paper?: boolean } = {}) =>
  uploadfrs('file/lnqImageUpload', file, paper ? { paper: '1' } : {})
/**
 * Always sends the `paper` mark, which uploadImageFile sends only on request. isPermanent is part
 * of the path's query, so the default gives file/lnqUpload?isPermanent=true.
 */
export const uploadFileMessage = (file: Blob, onProgress?: OnProgress, { isPermanent = true } = {}) =>
  upload(`file/lnqUpload?isPermanent=${isPermanent}`, file, { paper: '1' }, { onProgress })
/**
 * Sends no `paper` mark, unlike uploadFileMessage, and reports progress in the same way.
 */
export const uploadFileMultipart = (file: Blob, onProgress?: OnProgress) =>
  upload('file/lnqVideoUpload', file, {}, { onProgress })
/**
 * Takes a record and sends it as an ordinary POST. To send a Blob, use the upload functions above.
 */
export const uploadImage = (record: Sent<'POST /image/upload'>) => post('/image/upload', record)
export const uploadFile = (record: Sent<'POST /file/upload'>) => post('/file/upload', record)

export const getInviteLink = () => get('/invite/getInviteLink')
export const getShareLink = () => get('/app/shareLink')
export const bindInviteRelation = (record: Sent<'POST /invite/bind'>) => post('/invite/bind', record)
export const getInviteStatistics = () => get('/invite/statistics')

/**
 * Returns the QR code as a data URL that can be used directly as the source of an image. The
 * result has the same code and data fields as the other calls, so callers can treat it alike.
 */
export async function generateInviteQrcode() {
  showLoading('生成中...')
  try {
    // Calls fetch itself, so the headers have to be given here. The token is read at each call and
    // is therefore the current one.
    const response = await fetch(BASE_URL.lnq + '/app/generateQRCode', {
      headers: { 'Content-Type': 'application/json;charset=UTF-8', token: storage.get('access_token') },
    })
    // fetch does not reject on an HTTP error. Without this check, the body of a 500 response would
    // be encoded as if it were an image.
    if (!response.ok) throw { code: response.status, message: '生成二维码失败' }
    const bytes = new Uint8Array(await response.arrayBuffer())
    // btoa accepts only characters with codes up to 255, so each byte becomes one character first:
    // 137 becomes the character with code 137. Converting byte by byte avoids passing a large
    // image to String.fromCharCode as one huge argument list.
    const data = 'data:image/png;base64,' + btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
    return { code: 200, data, message: '生成成功' }
  } finally {
    // Runs after errors too, including a lost connection, so that the loading indicator does not
    // stay on the screen.
    hideLoading()
  }
}
