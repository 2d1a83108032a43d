/*
 * Adds pictures and videos to companies that are already stored, found by their full names.
 */
import { seed } from '../shared/store/seeds'
import { companies } from '../vq/companies'
import './services'

/**
 * Names of pictures, separated by spaces, and the number of a video with one digit.
 */
const mediaByCompany: Record<string, [pictures: string, video?: number]> = {
  苏州禾木青科技有限公司: ['work-11 business-02 work-16 city-01', 4],
  苏州知远里文化有限公司: ['study-02 study-13 study-14 city-09', 5],
  苏州澄川智能装备有限公司: ['work-14 work-09 business-06'],
  苏州云麓酒店管理有限公司: ['nature-02 work-07 food-10 home-01', 5],
  姑苏巷里餐饮有限公司: ['food-10 food-08 food-05', 6],
  昆山利德行精密五金有限公司: ['work-09 work-03 business-03'],
  苏州小满儿童成长中心: ['baby-06 baby-09 baby-05 study-07', 2],
  上海观澜里信息技术有限公司: ['work-11 business-04 city-02'],
  上海听雨轩生物科技有限公司: ['study-08 health-05 nature-04'],
  杭州拾光里传媒有限公司: ['city-06 nature-01 work-16', 1],
  北京朗月亭教育咨询有限公司: ['study-09 study-01 business-06'],
  深圳青禾物流有限公司: ['city-05 work-05 work-15'],
}

seed(() => {
  for (const [fullName, [pictures, video]] of Object.entries(mediaByCompany)) {
    // The name must match a stored company exactly. If none is found, taking `id` from the missing
    // result stops the seeding.
    const { id } = companies.first({ fullName })!
    // For 4 this gives `/seed/videos/04`, used for both the cover and the film. Without a video
    // the value isn't used.
    const videoUrl = `/seed/videos/0${video}`
    companies.change(id, {
      companyImgs: pictures
        .split(' ')
        .map((name) => `/seed/${name}.jpg`)
        .join(),
      companyVideos: video ? [{ cover: videoUrl + '.jpg', video: videoUrl + '.mp4' }] : [],
    })
  }
})
