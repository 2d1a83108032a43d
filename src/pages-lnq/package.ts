import { watchEffect } from 'vue'
import { useUserStore } from '@/store/user'

export const pages = import.meta.glob(['./**/*.vue', '!./components/**'])

// People choose the size of these texts by itself.
const user = useUserStore()
watchEffect(() => document.documentElement.style.setProperty('--dating-text-size', `${16 * user.fontScale}px`))
