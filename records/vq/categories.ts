/** What can be ordered to one's door; `cid` names its group, "-1" leads to all of them. */
export interface ServiceCategory {
  id: string
  cid: string
  nickname: string
  icon: string
}

export interface ServiceGroup {
  id: string
  nickname: string
  subList: ServiceCategory[]
}
