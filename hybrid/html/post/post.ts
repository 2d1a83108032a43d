/** Web page for a post from the dating square. Visitors can open it in the app. */

import type { SquareFile, SquarePost } from 'contract/lnq/square'
import { miniApps } from 'records/mini-apps'

const API_BASE_URL = (import.meta.env.VITE_BACKEND_HOST || location.origin) + miniApps.lnq.root.slice(0, -1)
const APP_SCHEME_BASE = 'lunetta://'
const DEFAULT_AVATAR = '/pages-lnq/static/image/mine/addlunet.png'
const VIDEO = '2'
const APP_TIMEOUT_MS = 2500
/** Delay before the page tries to open the app, in ms. */
const APP_DELAY_MS = 1000

const squareId = new URLSearchParams(location.search).get('squareId') ?? ''
const appUrl = `${APP_SCHEME_BASE}pages/event/squareDetail/squareDetail?squareId=${encodeURIComponent(squareId)}`
const isWechat = /MicroMessenger/i.test(navigator.userAgent)
const device = /iPhone|iPad|iPod/.test(navigator.userAgent)
  ? 'ios'
  : /Android/i.test(navigator.userAgent)
    ? 'android'
    : 'other'
/** Where visitors get the app. By default, this is the web app, which opens the same post. */
const DOWNLOAD_URL: string = import.meta.env.VITE_DOWNLOAD_HOST || `/?squareId=${encodeURIComponent(squareId)}`

const element = <Kind extends HTMLElement>(id: string) => document.getElementById(id) as Kind
const show = (id: string, isVisible = true) => (element(id).hidden = !isVisible)
const setText = (id: string, text: unknown) => (element(id).textContent = String(text ?? ''))

async function request<Data>(path: string, options?: RequestInit): Promise<Data> {
  const response = await fetch(API_BASE_URL + path, options)
  if (!response.ok) throw new Error(`HTTP error! status: ${response.status}`)
  const { code, data, message } = await response.json()
  if (code !== 200 || !data) throw new Error(message || '获取数据失败')
  return data
}

async function load() {
  try {
    if (!squareId) throw new Error('缺少动态ID参数')
    render(await request<SquarePost>(`/square/squareId?squareId=${encodeURIComponent(squareId)}`))
    const path = `/square/shareOrLikeNumber/${encodeURIComponent(squareId)}`
    const counts = await request<{ likeNum?: number; shareNum?: number }>(path, { method: 'POST' }).catch(
      () => undefined,
    )
    setText('likeCount', counts?.likeNum ?? 0)
    setText('shareCount', counts?.shareNum ?? 0)
  } catch (error) {
    setText('errorText', (error as Error).message || '加载失败，请稍后重试')
    show('error')
  }
  show('loading', false)
}

function truncate(text: string, maxLength: number) {
  const characters = [...text]
  return characters.length > maxLength ? `${characters.slice(0, maxLength).join('')}...` : text
}
function render({ content, squareFiles, photo, nickName, createDate }: SquarePost) {
  const files = squareFiles ?? []
  const title = content ? truncate(content, 30) : '来自Lunetta的动态分享'
  const picture = files.length ? files[0].thumbUrl || files[0].fileUrl : photo
  element<HTMLMetaElement>('ogTitle').content = title
  element<HTMLMetaElement>('ogDescription').content = content ? truncate(content, 50) : '快来Lunetta看看这条动态吧'
  if (picture) element<HTMLMetaElement>('ogImage').content = new URL(picture, location.href).href
  document.title = `${title} - Lunetta广场`

  setImage(element('userAvatar'), photo || DEFAULT_AVATAR, 40)
  setText('userName', nickName || '情感老师')
  setText('feedTime', createDate)
  setText('feedContent', content)
  const grid = element('mediaGrid')
  grid.className = `media-grid grid-${files.length === 4 ? 4 : Math.min(files.length, 3)}`
  grid.replaceChildren(...files.map(mediaButton))
  show('feedCard')
}
/** Shows a grey square if the picture can't be loaded. */
function setImage(image: HTMLImageElement, url: string, size: number) {
  image.onerror = () => {
    image.onerror = null
    image.src = `data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}"><rect width="100%" height="100%" fill="%23F5F5F5"/></svg>`
  }
  image.src = url
}
function mediaButton({ fileType, fileUrl, thumbUrl }: SquareFile): HTMLElement {
  const isVideo = String(fileType) === VIDEO
  const [button, image] = [document.createElement('button'), document.createElement('img')]
  image.alt = isVideo ? '视频封面' : '图片'
  const url = isVideo ? thumbUrl : thumbUrl || fileUrl
  setImage(image, url, 100)
  button.append(image)
  if (isVideo) button.append(Object.assign(document.createElement('i'), { textContent: '▶' }))
  button.onclick = () => {
    if (isVideo) return alert('视频播放功能需要在APP中打开')
    element<HTMLImageElement>('previewImage').src = url
    show('imagePreview')
  }
  return button
}

/** Tries to open the app. Calls `onTimeout` if that fails, probably because it isn't installed. */
function openApp(onTimeout: () => void) {
  const listeners = new AbortController()
  const { signal } = listeners
  const handleTimeout = () => {
    listeners.abort()
    onTimeout()
  }
  const timer = setTimeout(handleTimeout, APP_TIMEOUT_MS)
  const handleOpened = () => {
    clearTimeout(timer)
    listeners.abort()
  }
  document.addEventListener('visibilitychange', () => document.hidden && handleOpened(), { signal })
  document.addEventListener('blur', handleOpened, { signal })
  window.addEventListener('blur', handleOpened, { signal })
  try {
    location.href = appUrl
  } catch {
    clearTimeout(timer)
    handleTimeout()
  }
}
const openDownload = () => void window.open(DOWNLOAD_URL)

element('downloadBtn').onclick = () => {
  if (isWechat)
    return alert(
      '当前在微信中打开，受微信限制无法直接唤起或下载LunettaAPP。\n\n请点击右上角“···”，选择“在浏览器中打开”后，再点击“立即下载”。',
    )
  if (squareId) openApp(openDownload)
  else openDownload()
}
element('imagePreview').onclick = ({ target }) => {
  if (target !== element('previewImage')) show('imagePreview', false)
}

void load()
if (squareId && !isWechat && device !== 'other') setTimeout(() => openApp(() => {}), APP_DELAY_MS)
