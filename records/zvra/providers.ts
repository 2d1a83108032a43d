import type { Education, PoliticalStatus } from 'contract/zvra/providers'

export const DOCTOR = 1
export const NURSE = 2
export const FOLK_DOCTOR = 3

/** Ids of the lists of services that nurses offer at home. */
export const INJECTIONS = '2053027326106566658'
export const CARE_TRAINING = '2053027297253949442'

export const POLITICAL_STATUSES: PoliticalStatus[] = [
  '中共党员',
  '中共预备党员',
  '共青团员',
  '民革党员',
  '民盟盟员',
  '民建会员',
  '民进会员',
  '农工党党员',
  '致公党党员',
  '九三学社社员',
  '台盟盟员',
  '无党派人士',
  '群众',
]
export const EDUCATIONS: Education[] = ['博士', '硕士', '本科', '大专', '中专', '高中', '初中及以下']
