import type { Textbook } from 'records/dvq/textbooks'
import { navigateTo } from '@/platform/navigation'

export const openTextbook = ({ id, url, isCollection }: Textbook) =>
  navigateTo('/pages-dvq/educate/yulan', { id, url, isCollect: isCollection })
