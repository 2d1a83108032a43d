import { area, idsIn, Refusal, requireOwn } from '../shared/request/area'
import { makePrivate, removePaper, sharePapersBy } from '../shared/request/papers'
import { table, type Row } from '../shared/store'
import { blurred } from './portraits'
import { mayOpenAlbum, stillSearching } from './profiles'

const { route } = area('lnq')

interface Photo extends Row {
  personId: string
  address: string
}
export const photos = table<Photo>('dating_photos', 'personId', 'address')
/** Knowing the URL isn't enough: a photo is only shown while its owner agrees. */
sharePapersBy((address, viewer) => {
  const photo = photos.first({ address })
  return Boolean(photo && mayOpenAlbum(viewer.id, photo.personId))
})
const MAX = 10

const photoOf = ({ id: photoId, address }: Photo) => ({ photoId, filePath: address, compressedPath: address })
route('GET user/queryMyPhotos', ({ me }) => photos.find({ personId: me.id }).map(photoOf))

route('POST user/uploadPhoto', ({ me, data }) => {
  const known = photos.find({ personId: me.id }).map(({ address }) => address)
  const files = [...new Set(idsIn(data))].map((id) => makePrivate(id, me))
  const added = files.filter((address) => !known.includes(address))
  if (!files.length || !files.every(Boolean)) throw new Refusal('照片有误，请重新上传')
  if (known.length + added.length > MAX) throw new Refusal(`相册最多${MAX}张照片`)
  for (const address of added) photos.add({ personId: me.id, address })
})
route('POST user/removePhoto', ({ me, data }) => {
  const { id, address } = requireOwn(photos, data.photoId, me)
  photos.remove({ id })
  removePaper(address)
})

/** Returns a user's album. The photos are blurred unless the caller may see them. */
route('GET user/previewPhoto', async (call) => {
  const { me, data } = call
  const { personId } = stillSearching(me, data.userId)
  const all = photos.find({ personId })
  if (mayOpenAlbum(me.id, personId)) return all.map(photoOf)
  const shown = []
  // One at a time, because each user only has a few places in the image queue.
  for (const { id: photoId, address } of all) {
    const picture = await blurred.at(address, call, personId)
    if (picture) shown.push({ photoId, filePath: picture, compressedPath: picture })
  }
  return shown
})
