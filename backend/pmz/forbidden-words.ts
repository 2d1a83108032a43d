/*
 * Refuses text with a banned phrase and quotes the first one found.
 */
import { area, Refusal } from '../shared/request/area'

/**
 * Without the `g` flag, `exec` starts afresh each time.
 */
const forbidden = /赌博|博彩|色情|裸聊|毒品|代开发票|加微信领|刷单|高利贷|枪支/
export function requireDecent(text: string) {
  const found = forbidden.exec(text)
  if (found) throw new Refusal(`内容含有不适宜的词语“${found[0]}”，请修改后再发布`)
}
area('pmz').route('POST pmzAutoResponse/findSensitiveByWord', ({ data }) =>
  requireDecent(String(data.sensitiveWord ?? '')),
)
