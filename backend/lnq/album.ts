/*
 * Keeps the photo albums of dating users, as rows that tie a file address to a person. An upload
 * turns file ids into private addresses before any row is added, and a removal deletes both the
 * row and the paper behind it. Other users get the original addresses only if `canOpenAlbum`
 * agrees; otherwise the preview hands out blurred copies. The same check decides whether an
 * address can be loaded directly.
 */
import { area, idsIn, Refusal, requireOwn } from '../shared/request/area'
import { makePrivate, removePaper, sharePapersBy } from '../shared/request/papers'
import { table, type Row } from '../shared/store'
import { blurred } from './portraits'
import { canOpenAlbum, findSingle } from './profiles'

const { route } = area('lnq')

interface Photo extends Row {
  personId: string
  address: string
}
export const photos = table<Photo>('dating_photos', 'personId', 'address')
/** Lets users who may open the album load its photos by URL. */
sharePapersBy((address, viewer) => {
  const photo = photos.first({ address })
  return Boolean(photo && canOpenAlbum(viewer.id, photo.personId))
})
const MAX_PHOTOS = 10

const photoOf = ({ id: photoId, address }: Photo) => ({ photoId, filePath: address, compressedPath: address })
route('GET user/queryMyPhotos', ({ me }) => photos.find({ personId: me.id }).map(photoOf))

route('POST user/uploadPhoto', ({ me, data }) => {
  const existing = photos.find({ personId: me.id }).map(({ address }) => address)
  // The Set drops repeated ids, so a file sent twice in one request counts once.
  const files = [...new Set(idsIn(data))].map((id) => makePrivate(id, me))
  const added = files.filter((address) => !existing.includes(address))
  // An empty list needs its own test, as `every` is true for an empty array.
  if (!files.length || !files.every(Boolean)) throw new Refusal('照片有误，请重新上传')
  // Photos already in the album don't count twice: with 8 stored and 3 sent, one of them stored
  // before, 8 + 2 = 10 is still allowed.
  if (existing.length + added.length > MAX_PHOTOS) throw new Refusal(`相册最多${MAX_PHOTOS}张照片`)
  for (const address of added) photos.add({ personId: me.id, address })
})
route('POST user/removePhoto', ({ me, data }) => {
  const { id, address } = requireOwn(photos, data.photoId, me)
  photos.remove({ id })
  removePaper(address)
})

/** Photos that the caller may not see are blurred. */
route('GET user/previewPhoto', async (request) => {
  const { me, data } = request
  const { personId } = findSingle(me, data.userId)
  const albumPhotos = photos.find({ personId })
  if (canOpenAlbum(me.id, personId)) return albumPhotos.map(photoOf)
  const blurredPhotos = []
  // Process one after the other, as each user can only have a few pictures in the queue.
  for (const { id: photoId, address } of albumPhotos) {
    const picture = await blurred.get(address, request, personId)
    // A photo without a blurred picture is left out, so the result can be shorter than the album.
    if (picture) blurredPhotos.push({ photoId, filePath: picture, compressedPath: picture })
  }
  return blurredPhotos
})
