import type { Id } from '../values'

export interface ProjectVideo {
  /** The picture at second 1 as a data URL. */
  cover: string
  /** The address. */
  video: string
}
export interface ProjectCard {
  id: Id
  projectName: string
  /** Labels of their dictionaries, as are the next two. */
  industryField: string
  investmentAmount: string
  teamNum: string
  /** Province, city and district joined by "-". */
  region: string
  /** Addresses; as one text they are joined by ",". With the videos at most 9. */
  imgs?: string[] | string | null
  videos?: ProjectVideo[] | null
  /** Shown as it is. */
  createDate: string
}
export interface Project extends ProjectCard, ProjectRegion {
  /** Up to 200 characters. */
  projectDetail: string
  /** Who may read the business plan: 1 everyone, 0 investors. */
  isVisibility: '0' | '1' | 0 | 1
  /** The plan, a PDF; empty without one. */
  bpFileUrl?: string | null
  /** Who publishes it. */
  header: string
  name: string
  companyName: string
}
interface ProjectRegion {
  priovinceName?: string | null
  /** Codes have six digits. */
  priovinceId?: string | null
  citiesName?: string | null
  citiesId?: string | null
  areaName?: string | null
  areaId?: string | null
}

/** What the form sends. */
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
    /** All that the member has. */
    'GET vaxiprojectinfo/list': { answer: ProjectCard[] }
    'GET vaxiprojectinfo/getInfo': { ask: { id: Id }; answer: Project }
    'POST vaxiprojectinfo': { ask: ProjectForm; answer: null }
    /** The whole record goes back, with the fields that the app doesn't know. */
    'PUT vaxiprojectinfo': { ask: ProjectForm & { id: Id }; answer: null }
    'DELETE vaxiprojectinfo': { ask: { id: Id }; answer: null }
  }
}
