/**
 * Kinds of notices, by title, and whether they are also push messages: those about something that the user waits for
 * from somebody else are, news isn't.
 */
export const noticeKinds = {
  请马上求助: true,
  // Services
  订单进展: true,
  企业入驻: true,
  师傅入驻: true,
  合作申请: true,
  文章评论: false,
  // Money
  转账已到账: true,
  转账已退回: true,
  付款已存入钱包: true,
  提现结果: true,
  发票申请: true,
  // Account
  实名认证: true,
  // Medicine
  新的咨询: true,
  追加咨询费已支付: true,
  咨询已结束: true,
  退款通知: true,
  上门邀请: true,
  已接受上门邀请: true,
  上门邀请未接受: true,
  上门订单已支付: true,
  上门订单即将超时: true,
  上门订单已超时: true,
  上门服务已完成: true,
  团队邀请: true,
  // Family roots
  祭祀提醒: true,
  祠堂已删除: false,
  // Family roots and children's videos
  亲友团: true,
  亲友团邀请: true,
  // Children's videos
  广告商入驻: true,
  广告被投诉: true,
  申诉已通过: true,
  广告余额不足: false,
  文章已下架: false,
  文章收益: false,
  收到礼物: false,
  新评论: false,
  视频评论: false,
  // Business
  合伙需求即将到期: false,
  欢迎来到Faroshi: false,
  // Business and dating
  申诉结果: true,
  // Education
  名师入驻: true,
  课程收入: false,
  付费阅读收入: false,
  评论: false,
  // Dating
  头像审核: true,
  举报结果: true,
  月老申请已通过: true,
  月老资格已到期: false,
  意见反馈: false,
  欢迎来到Lunetta: false,
  为您推荐: false,
} satisfies Record<string, boolean>
export type NoticeKind = keyof typeof noticeKinds
