import { navigateTo } from '@/platform/navigation'

export const openTerm = (id: string) =>
  navigateTo('/pages-kvr/zor/laohuangli/jieqi', { data: id }, { animation: 'fade', duration: 0 })
