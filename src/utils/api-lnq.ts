import { hideLoading, showLoading } from '@/platform/dialogs'
import { storage } from '@/platform/storage'
import { BASE_URL } from './base-url'
import { del, get, post, upload, uploadfrs, type OnProgress } from './http-lnq'

type Id = string | number | boolean

const WECHAT_APP = import.meta.env.VITE_WECHAT_APP ?? 'novaru'

/** An address whose inserted values arrive unchanged, whatever they hold. */
const at = (pieces: TemplateStringsArray, ...values: Id[]) =>
  String.raw({ raw: pieces }, ...values.map((value) => encodeURIComponent(value)))

// Login, password and account bindings
export const refreshTokenApi = (refreshToken: string) =>
  post('/sys/refreshToken', {}, { header: { refreshToken }, hideErrorTip: true })
export const loginByCode = (record: object) => post('/sys/login', record)
export const loginByPassword = (record: object) => post('/sys/loginByPassword', record)
export const loginByTelAndPassword = (record: object) => post('/sys/loginByTelPwd', record)
export const wechatLogin = ({ code }: { code: string }) => post(at`/sys/wxLogin?userAppId=${WECHAT_APP}&code=${code}`)
export const sendVerifyCode = (tel: Id) => post(at`/sys/code/${tel}`)
export const forgetPassword = (record: object) => post('/sys/forgetPassword', record)
export const setPassword = (password: Id) => post(at`/user/setPassword?password=${password}`)
export const updatePassword = ({ oldPassword, newPassword }: Record<'oldPassword' | 'newPassword', Id>) =>
  post(at`/user/updatePassword?oldPassword=${oldPassword}&newPassword=${newPassword}`)
export const bindPhone = ({ tel, code }: Record<'tel' | 'code', Id>) => post(at`/user/bindTel?tel=${tel}&code=${code}`)
export const bindWechat = (code: string) => post(at`/user/bindWeChat?userAppId=${WECHAT_APP}&code=${code}`)
export const unbindWechat = () => post(at`/user/unbindWeChat?userAppId=${WECHAT_APP}`)
export const loginOut = () => post('/user/logout')

// Own profile, partner criteria and album
export const getUserInfo = () => get('/user/getMyInfo')
export const updateUserInfo = (record: object) => post('/user/update', record)
export const getPartnerCriteria = (userId: Id) => get(at`/user/getRequireById/${userId}`)
export const updateMyPartnerCriteria = (record: object) => post('/user/addOrUpdateRequire', record)
export const renxiangshenhe = (imgUrl: Id) => get(at`/user/renxiangshenhe?imgUrl=${imgUrl}`)
export const getPhotoList = () => get('/user/queryMyPhotos')
export const uploadPersonalPhoto = (record: object) => post('/user/uploadPhoto', record)
export const deleteImage = (photoId: Id) => post(at`/user/removePhoto?photoId=${photoId}`)
export const addMyWechat = (wx: Id) => post(at`/user/addWx?wx=${wx}`)
export const userSettled = () => post('/user/removeSingle')
export const getUserRole = () => post('/user/getUserAllRole')

// Regions and home
export const getRegion = () => get('/region/getRegion')
export const getHomeBanner = () => get('/home/homeBanner')
export const getHomeList = (record: object) => post('/user/page', record)

// Other users and matching
export const getUserDetail = (userId: Id) => get(at`/user/baseInfo?userId=${userId}`)
export const ylgetUserDetail = (userId: Id) => get(at`/user/baseInfo?userId=${userId}&role=1`)
export const getBaseInfoCheck = (userId: Id) => get(at`/user/baseInfo?userId=${userId}`, {}, { hideErrorTip: true })
export const getUserDetailByUserId = (userId: Id) => get(at`/user/userInfo?userId=${userId}`)
export const matchUserPageQuery = () => get('/user/matchUserPageQuery')
export const getPreciseMatch = (record: object) => post('/user/matchUserPage', record)
export const kstdUserPage = (record: object) => post('/user/kstdUserPage', record)
export const blockSave = (record: object) => post('/block/save', record)
export const reportUser = (record: object) => post('/report/report', record)
export const appealAccount = (record: object) => post('/user/appeal', record)
export const addAdvice = (record: object) => post('/user/addAdvice', record)

// Friends and private messages
export const getFriendList = () => get('/friend/list')
export const getChatList = () => get('/friend/list')
export const addFriend = (friendId: Id) => post(at`/friend/add?friendId=${friendId}`)
export const sendMessage = (record: object) => post('/message/private/send', record)
export const getChatHistory = (record: object) => get('/message/private/history', record)
export const historyLiebiao = (record: object) => get('/message/private/historyLiebiao', record)
export const loadOfflineMessage = (minId: Id) => get(at`/message/private/loadOfflineMessage?minId=${minId}`)
export const markMessageRead = (friendId: Id) => get('/message/private/read', { friendId })
export const toHello = () => get('/user/toHello')

// Favourites and visits
export const collectUser = (userId: Id) => post(at`/collect/addOrDel?userId=${userId}`)
export const getMyCollectList = () => get('/collect/myCollect')
export const getMyCollectTeacherList = () => get('/collect/collectedTeacher')
export const getWhoCollectMe = () => get('/collect/collected')
export const getVisitorList = (record: object = {}) => get('/visit/visit', record)
export const getMyVisitList = (record: object = {}) => get('/visit/myVisit', record)
export const getVisitTeacherList = () => get('/teacher/visitTeacher')

// Contact and photo-exchange requests
export const applyViewPhoneOrWechat = (record: object) => post('/user/applyUserInfo', record)
export const getPageApplyUserInfo = (record: object) => post('/user/applyPage', record)
export const getMyWechat = (record: object) => post('/user/myApplyPage', record)
export const getApplyUserInfoById = (applyId: Id, status: Id) =>
  post(at`/user/passApply?applyId=${applyId}&status=${status}`)
export const applyExchangePhoto = (userId: Id) => get(at`/user/exchangePhoto?userId=${userId}`)
export const confirmExchangePhoto = (exchangeId: Id) => get(at`/user/confirmExchange?exchangeId=${exchangeId}`)
export const getExchangePhotoList = (record: object) => post('/user/exchangePage', record)
export const getMyExchangePhotoList = (record: object) => post('/user/myExchangePage', record)
export const getOtherPhotoList = (userId: Id) => get(at`/user/previewPhoto?userId=${userId}`)

// Square, comments and the embroidered-ball event
export const getSquareList = (record: object) => post('/square/page', record)
export const squaresByUserId = (userId: Id) => get(at`/square/squaresByUserId?userId=${userId}`)
export const getSquareDetail = (squareId: Id, userId: Id) =>
  get(at`/square/squareId?squareId=${squareId}&userId=${userId}`)
export const getSquareLikeCount = (squareId: Id) => post(at`/square/shareOrLikeNumber/${squareId}`)
export const getSquareLikeList = (record: object) => post('/square/shareOrLikeList', record)
export const likeOrCancelLike = (squareId: Id) => post(at`/square/likeOrCancel/${squareId}`)
export const shareSquare = (squareId: Id) => post(at`/square/share/${squareId}`, {}, { hideErrorTip: true })
export const deleteSquare = (squareId: Id) => post(at`/square/delById/${squareId}`)
export const publishTeacherSquare = (record: object) => post('/teacher/publish', record)
export const getInteractionMessages = (record: object) => post('/user/interactionMessages', record)
export const getSquareComments = (squareId: Id) => get(at`/squareComment/comments/${squareId}`)
export const getSquareCommentReplies = (commentId: Id) => get(at`/squareComment/comments/replies/${commentId}`)
export const getSquareCommentDetail = (commentId: Id) => get(at`/squareComment/comments/detail/${commentId}`)
export const saveSquareComment = (record: object) => post('/squareComment/comments', record)
export const updateSquareComment = (record: object) => post('/squareComment/comments', record)
export const deleteSquareComment = (commentId: Id) => del(at`/squareComment/comments/${commentId}`)
export const grabBall = () => get('/ball/get')
export const throwBall = () => get('/ball/send')
export const isshowgrabBall = () => get('/ball/is/get')
export const isshowthrowBall = () => get('/ball/is/send')

// Emotion teachers
export const getEmotionTeacherList = (record: object) => post('/teacher/page', record)
export const getEmotionTeacherDetail = (teacherId: Id) => get(at`/teacher/getTeacherById?teacherId=${teacherId}`)
export const getRandomEmotionTeacher = () => post('/teacher/randomTeacher')

// Membership and coins
export const getMemberLevel = () => get('/grade/list')
export const getMemberPrice = () => get('/vip/vipPrice')
export const getPersonalMember = () => get('/vip/myVipInfo')
export const getVipUserPermission = () => post('/vip/userPermission')
export const becomeMember = ({ costId, agree, price }: Record<'costId' | 'agree' | 'price', Id>) =>
  post(at`/vip/buyVip?costId=${costId}&agree=${agree}&price=${price}`)
export const getMyGold = () => get('/coin/myCoin')
export const getGoldDetail = (record: object) => post('/coin/myCoinDetailsPage', record)
export const getGoldPayment = (orderId: Id) => get(at`/user/coinCount?orderId=${orderId}`)

// Orders and payment
export const goPay = (orderId: Id, payType: Id) => post(at`/order/pay?orderId=${orderId}&payType=${payType}`)
export const payOrder = ({ orderId, payType }: Record<'orderId' | 'payType', Id>) =>
  post(at`/order/pay?orderId=${orderId}&payType=${payType}`)
export const getOrderById = (orderId: Id) => get(at`/order/getById/${orderId}`)
export const getOrderInfo = (orderId: Id) => get(at`/order/getById/${orderId}`)
export const refreshOrderStatus = (orderId: Id) => post(at`/order/query?orderId=${orderId}`)
export const refreshPayStatus = (orderId: Id) => post(at`/order/query?orderId=${orderId}`)
export const getPayType = (record: object) => get('/param/paywayList', record)
export const getPayAccountInfo = () => get('/wallet/bankcardList')
export const submitVoucher = (record: object) => post('/order/transImgList', record)
export const uploadVoucher = (record: object) => post('/order/transImgList', record)

// Real-name verification
export const realNameAuthentication = (record: object) => post('/user/userAuth', record)
export const updateRealNameAuthentication = (record: object) => post('/user/updateUserAuth', record)
export const getRealNameAuthentication = () => get('/user/myUserAuth')
export const recognizeIdCard = (imageUrl: string, side?: 'face' | 'back') =>
  post('/user/ocrIdcard', side ? { imageUrl, side } : { imageUrl })

// Matchmakers and teams
export const applyYuelao = (record: object) => post('/match/apply', record)
export const getYuelaoPayment = () => get('/match/myApply')
export const getYuelaoCert = () => get('/match/myCert')
export const getProxyCert = () => get('/proxy/myCert')
export const publishYuelaoInfo = (record: object) => post('/match/addOrUpdate', record)
export const publishYuelaoReqInfo = (record: object) => post('/match/addOrUpdateRequire', record)
export const getYuelaoList = (record: object) => post('/match/myUserPage', record)
export const getMyBuyUserList = (record: object) => post('/match/buyUserPage', record)
export const getBuyInfoPrice = () => get('/match/buyUserCost')
export const buyUserInfo = (record: object) => post('/match/buyUserInfo', record)
export const getMyTeamList = (record: object) => post('/team/myTeam', record)
export const getMonthAndDayNew = () => post('/team/userCount?userType=1')
export const getInformationAssistant = () => post('/assistant/message?type=2')

// Assistant, settle-in, protocols and system messages
export const getAssistantId = () => post('/assistant/message?type=1')
export const getOrderToAssistant = () => post('/settled/mySeettled')
export const addSettled = (record: object) => post('/settled/add', record)
export const getProtocolContent = (proCode: Id) => get(at`/protocol/getProtocolByCode?proCode=${proCode}`)
export const getSystemMessage = ({ size, page }: { size: number; page: number }) =>
  get(at`/msg/page?userType=1&size=${size}&page=${page}`)
export const getMessageUnreadCount = () => get('/msg/getMsgCount')
export const getUnreadMessageCount = () => get('/msg/unreadCount')
export const getAlmanacData = (queryDate: Id) => get(at`/almanac/get?queryDate=${queryDate}`)

// Uploads and files
export const uploadImageFile = (file: Blob, onProgress?: OnProgress) =>
  uploadfrs('file/lnqImageUpload', file, {}, { onProgress })
export const uploadFileMessage = (file: Blob, onProgress?: OnProgress, { isPermanent = true } = {}) =>
  upload(at`file/lnqUpload?isPermanent=${isPermanent}`, file, {}, { onProgress })
export const uploadFileMultipart = (file: Blob, onProgress?: OnProgress) =>
  upload('file/lnqVideoUpload', file, {}, { onProgress })
export const uploadImage = (record: object) => post('/image/upload', record)
export const uploadFile = (record: object) => post('/file/upload', record)

// Invitations and sharing
export const getInviteLink = () => get('/invite/getInviteLink')
export const getShareLink = () => get('/app/shareLink')
export const bindInviteRelation = (record: object) => post('/invite/bind', record)
export const getInviteStatistics = () => get('/invite/statistics')

export async function generateInviteQrcode() {
  showLoading('生成中...')
  try {
    const answer = await fetch(BASE_URL.lnq + '/app/generateQRCode', {
      headers: { 'Content-Type': 'application/json;charset=UTF-8', token: storage.get<string>('access_token') },
    })
    if (!answer.ok) throw { code: answer.status, message: '生成二维码失败' }
    const bytes = new Uint8Array(await answer.arrayBuffer())
    const data = 'data:image/png;base64,' + btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
    return { code: 200, data, message: '生成成功' }
  } finally {
    void hideLoading()
  }
}
