import { watchEffect } from 'vue'
import { useUserStore } from '@/store/user'

export const pages = import.meta.glob(['./**/*.vue', '!./components/**'])

// This mini-app has its own text size.
const user = useUserStore()
watchEffect(() => document.documentElement.style.setProperty('--dating-text-size', `${16 * user.fontScale}px`))
