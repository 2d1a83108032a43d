/** Web page for a post from the dating square. Visitors can open it in the app. */

import type { SquareFile, SquarePost } from 'contract/lnq/square'
import { miniApps } from 'records/mini-apps'

const API_BASE_URL = (import.meta.env.VITE_BACKEND_HOST || location.origin) + miniApps.lnq.root.slice(0, -1)
const APP_SCHEME_BASE = 'lunetta://'
const DEFAULT_AVATAR = '/pages-lnq/static/image/mine/addlunet.png'
const VIDEO = '2'
/** How long to wait for the app to open, in ms. */
const PATIENCE = 2500
const BEFORE_JUMP = 1000

const squareId = new URLSearchParams(location.search).get('squareId') ?? ''
const appAddress = `${APP_SCHEME_BASE}pages/event/squareDetail/squareDetail?squareId=${encodeURIComponent(squareId)}`
const isWechat = /MicroMessenger/i.test(navigator.userAgent)
const device = /iPhone|iPad|iPod/.test(navigator.userAgent)
  ? 'ios'
  : /Android/i.test(navigator.userAgent)
    ? 'android'
    : 'other'
/** Without a download server, the button opens the web app with this post. */
const packages: string = import.meta.env.VITE_DOWNLOAD_HOST ?? ''
const DOWNLOAD_URL = packages || `/?squareId=${encodeURIComponent(squareId)}`

const part = <Kind extends HTMLElement>(id: string) => document.getElementById(id) as Kind
const show = (id: string, shown = true) => (part(id).hidden = !shown)
const write = (id: string, text: unknown) => (part(id).textContent = String(text ?? ''))

async function ask<Data>(path: string, options?: RequestInit): Promise<Data> {
  const response = await fetch(API_BASE_URL + path, options)
  if (!response.ok) throw new Error(`HTTP error! status: ${response.status}`)
  const { code, data, message } = await response.json()
  if (code !== 200 || !data) throw new Error(message || '获取数据失败')
  return data
}

async function load() {
  try {
    if (!squareId) throw new Error('缺少动态ID参数')
    render(await ask<SquarePost>(`/square/squareId?squareId=${encodeURIComponent(squareId)}`))
    const path = `/square/shareOrLikeNumber/${encodeURIComponent(squareId)}`
    const counts = await ask<{ likeNum?: number; shareNum?: number }>(path, { method: 'POST' }).catch(() => undefined)
    write('likeCount', counts?.likeNum ?? 0)
    write('shareCount', counts?.shareNum ?? 0)
  } catch (error) {
    write('errorText', (error as Error).message || '加载失败，请稍后重试')
    show('error')
  }
  show('loading', false)
}

function beginning(text: string, most: number) {
  const characters = [...text]
  return characters.length > most ? `${characters.slice(0, most).join('')}...` : text
}
function render({ content, squareFiles, photo, nickName, createDate }: SquarePost) {
  const files = squareFiles ?? []
  const title = content ? beginning(content, 30) : '来自Lunetta的动态分享'
  const picture = files.length ? files[0].thumbUrl || files[0].fileUrl : photo
  part<HTMLMetaElement>('ogTitle').content = title
  part<HTMLMetaElement>('ogDescription').content = content ? beginning(content, 50) : '快来Lunetta看看这条动态吧'
  if (picture) part<HTMLMetaElement>('ogImage').content = new URL(picture, location.href).href
  document.title = `${title} - Lunetta广场`

  put(part('userAvatar'), photo || DEFAULT_AVATAR, 40)
  write('userName', nickName || '情感老师')
  write('feedTime', createDate)
  write('feedContent', content)
  const grid = part('mediaGrid')
  grid.className = `media-grid grid-${files.length === 4 ? 4 : Math.min(files.length, 3)}`
  grid.replaceChildren(...files.map(tile))
  show('feedCard')
}
/** Shows a grey square if the picture can't be loaded. */
function put(image: HTMLImageElement, address: string, side: number) {
  image.onerror = () => {
    image.onerror = null
    image.src = `data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="${side}" height="${side}"><rect width="100%" height="100%" fill="%23F5F5F5"/></svg>`
  }
  image.src = address
}
function tile({ fileType, fileUrl, thumbUrl }: SquareFile): HTMLElement {
  const isVideo = String(fileType) === VIDEO
  const [button, image] = [document.createElement('button'), document.createElement('img')]
  image.alt = isVideo ? '视频封面' : '图片'
  const address = isVideo ? thumbUrl : thumbUrl || fileUrl
  put(image, address, 100)
  button.append(image)
  if (isVideo) button.append(Object.assign(document.createElement('i'), { textContent: '▶' }))
  button.onclick = () => {
    if (isVideo) return alert('视频播放功能需要在APP中打开')
    part<HTMLImageElement>('previewImage').src = address
    show('imagePreview')
  }
  return button
}

/** Tries to open the app. Calls `otherwise` if it doesn't open within `PATIENCE`, so it probably isn't installed. */
function openApp(otherwise: () => void) {
  const listening = new AbortController()
  const { signal } = listening
  const giveUp = () => {
    listening.abort()
    otherwise()
  }
  const timer = setTimeout(giveUp, PATIENCE)
  const opened = () => {
    clearTimeout(timer)
    listening.abort()
  }
  document.addEventListener('visibilitychange', () => document.hidden && opened(), { signal })
  document.addEventListener('blur', opened, { signal })
  window.addEventListener('blur', opened, { signal })
  try {
    location.href = appAddress
  } catch {
    clearTimeout(timer)
    giveUp()
  }
}
const download = () => void window.open(DOWNLOAD_URL)

part('downloadBtn').onclick = () => {
  if (isWechat)
    return alert(
      '当前在微信中打开，受微信限制无法直接唤起或下载LunettaAPP。\n\n请点击右上角“···”，选择“在浏览器中打开”后，再点击“立即下载”。',
    )
  if (squareId) openApp(download)
  else download()
}
part('imagePreview').onclick = ({ target }) => {
  if (target !== part('previewImage')) show('imagePreview', false)
}

void load()
if (squareId && !isWechat && device !== 'other') setTimeout(() => openApp(() => {}), BEFORE_JUMP)
