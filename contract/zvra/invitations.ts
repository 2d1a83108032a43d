import type { Id, Listed, PageAsk } from '../values'
import type { DepartmentChoice } from './departments'

export interface TeamInvitation {
  id: Id
  inviterHeader?: string | null
  invitationMessage: string
  /** 0 pending, 1 accepted, 2 ignored, 3 expired. */
  invitationStatus: 0 | 1 | 2 | 3
  inviteeDoctorId: Id
  /** Departments for the invited doctor. The app sends them back unchanged. */
  departmentData: unknown
  hospitalId: Id
}

export interface InvitedPerson {
  id: Id
  avatar?: string | null
  name: string
  type: '医生' | '护士' | '普通用户'
  phone: string
  /** Such as "2026-03-07". */
  date: string
}

export interface TeamInvitationForm {
  /** Names of the chosen subdepartments, joined by "，". */
  departmentName: string
  zvraKeshiDTO: DepartmentChoice[]
  /** Phone number of the invited doctor. */
  mobile: string
  hospitalId: Id
  hospitalName: string
}

declare module 'contract' {
  interface Business {
    'POST zvra/hospital/inviteTeam': { request: TeamInvitationForm; response: null }
    'GET zvra/hospital/inviteList': { request: PageAsk; response: Listed<TeamInvitation> }
    'GET zvra/user/inviteList': { request: PageAsk & { type?: InvitedPerson['type'] }; response: Listed<InvitedPerson> }
    /** Accepts (1) or ignores (2) an invitation. */
    'POST zvra/hospital/acceptTeam': {
      request: Pick<TeamInvitation, 'id' | 'inviteeDoctorId' | 'departmentData' | 'hospitalId'> & {
        invitationStatus: 1 | 2
      }
      response: null
    }
  }
}
