import type { Id, Listed, PageAsk } from '../values'
import type { DepartmentChoice } from './departments'

/** An invitation into a hospital's team, as the invited doctor reads it. */
export interface TeamInvitation {
  id: Id
  inviterHeader?: string | null
  invitationMessage: string
  /** 0 waits for an answer, 1 accepted, 2 ignored, 3 too late. */
  invitationStatus: 0 | 1 | 2 | 3
  /** These three go back unchanged with the answer. */
  inviteeDoctorId: Id
  departmentData: unknown
  hospitalId: Id
}

/** Someone whom the one who asks has brought to the platform, or asked into a team. */
export interface InvitedPerson {
  id: Id
  avatar?: string | null
  name: string
  type: '医生' | '护士' | '普通用户'
  phone: string
  /** "2026-03-07" */
  date: string
}

export interface TeamInvitationForm {
  /** Names of the chosen parts of departments, joined by "，". */
  departmentName: string
  zvraKeshiDTO: DepartmentChoice[]
  /** A phone number, or an account at WeChat or Alipay. */
  mobile: string
  hospitalId: Id
  hospitalName: string
}

declare module 'contract' {
  interface Business {
    'POST zvra/hospital/inviteTeam': { ask: TeamInvitationForm; answer: null }
    'GET zvra/hospital/inviteList': { ask: PageAsk; answer: Listed<TeamInvitation> }
    'GET zvra/user/inviteList': { ask: PageAsk & { type?: InvitedPerson['type'] }; answer: Listed<InvitedPerson> }
    /** The invited doctor accepts (1) or ignores (2). */
    'POST zvra/hospital/acceptTeam': {
      ask: Pick<TeamInvitation, 'id' | 'inviteeDoctorId' | 'departmentData' | 'hospitalId'> & {
        invitationStatus: 1 | 2
      }
      answer: null
    }
  }
}
