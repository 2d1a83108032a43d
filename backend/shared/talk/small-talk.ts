export const GREETING = /^((您好|你好|嗨|哈喽|hi|hello|在吗|早上好|晚上好|下午好)[呀啊吗！!？?。,，~ ]*)+$/i
/** Matches texts that only thank, agree or say goodbye. */
export const THANKS =
  /^(?=.*\p{L})((非常|太)?(感谢|多谢|谢|辛苦)([您你]们?的?(帮[助忙]|[回解]答|回复|建议)|[您你]们|医生|大夫|老师)?|好的?|嗯|行|ok|可以|我?(明白|知道)|收到|不用|再见|拜拜|[您你了啦啊哦呀吧]|[^\p{L}\p{N}])+$/iu

/** Whether a text is a greeting or thanks. */
export const isSmallTalk = (text: string) => [GREETING, THANKS].some((pattern) => pattern.test(text.trim()))
