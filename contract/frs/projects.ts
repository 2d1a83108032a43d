import type { Id } from '../values'

export interface ProjectVideo {
  /** URL of the video's preview picture, or empty. */
  cover: string
  video: string
}
export interface ProjectCard {
  id: Id
  projectName: string
  /** Chosen option, such as "餐饮食品". */
  industryField: string
  /** Chosen option, such as "10-50万". */
  investmentAmount: string
  /** Chosen option, such as "1-5人". */
  teamNum: string
  /** Province, city and district joined by "-". */
  region: string
  /** URLs, comma-separated if it is a string. Up to 9 pictures and videos in total. */
  imgs?: string[] | string | null
  videos?: ProjectVideo[] | null
  /** Formatted for display. */
  createDate: string
}
export interface Project extends ProjectCard, ProjectRegion {
  /** Up to 200 characters. */
  projectDetail: string
  /** Who may read the business plan: 1 everyone, 0 investors. */
  isVisibility: '0' | '1' | 0 | 1
  /** URL of the business plan (PDF), or empty. */
  bpFileUrl?: string | null
  /** Profile picture, name and company of the user who published the project. */
  header: string
  name: string
  companyName: string
}
interface ProjectRegion {
  priovinceName?: string | null
  /** Six-digit code. */
  priovinceId?: string | null
  citiesName?: string | null
  /** Six-digit code. */
  citiesId?: string | null
  areaName?: string | null
  /** Six-digit code. */
  areaId?: string | null
}

export interface ProjectForm extends Omit<
  Project,
  'id' | 'createDate' | 'header' | 'name' | 'companyName' | 'imgs' | 'videos' | 'isVisibility'
> {
  imgs: string[]
  videos: ProjectVideo[]
  isVisibility: '0' | '1'
}

declare module 'contract' {
  interface Business {
    /** The caller's projects. */
    'GET vaxiprojectinfo/list': { response: ProjectCard[] }
    'GET vaxiprojectinfo/getInfo': { request: { id: Id }; response: Project }
    'POST vaxiprojectinfo': { request: ProjectForm; response: null }
    /** Replaces the whole record, so include unchanged fields. */
    'PUT vaxiprojectinfo': { request: ProjectForm & { id: Id }; response: null }
    'DELETE vaxiprojectinfo': { request: { id: Id }; response: null }
  }
}
