import { h, ref, render } from 'vue'
import { ActionSheet } from 'vant/es/action-sheet'
import 'vant/es/action-sheet/style/index'
import 'vant/es/dialog/style/index'
import 'vant/es/image-preview/style/index'
import 'vant/es/notify/style/index'
import 'vant/es/toast/style/index'

export { showDialog } from 'vant/es/dialog'
export { showImagePreview } from 'vant/es/image-preview'
export { showNotify } from 'vant/es/notify'
export { closeToast, showLoadingToast, showToast } from 'vant/es/toast'
export { ask } from './sheets'
export { askService } from './service-sheet'
export { default as AppSettings } from './AppSettings.vue'
export { default as CarrierPage } from './CarrierPage.vue'
export { default as HomeScreen } from './HomeScreen.vue'
export { default as MessageDrawer } from './MessageDrawer.vue'
export { default as PermissionCard } from './PermissionCard.vue'
export { default as PlaceChooser } from './PlaceChooser.vue'

export function showActionSheet(items: string[], { title, note }: { title?: string; note?: string }) {
  return new Promise<number>((resolve) => {
    const root = document.createElement('div')
    const shown = ref(true)
    let chosen = -1
    const draw = () =>
      render(
        h(ActionSheet, {
          show: shown.value,
          title,
          description: note,
          actions: items.map((name) => ({ name })),
          cancelText: '取消',
          teleport: 'body',
          onSelect: (_action: unknown, index: number) => {
            chosen = index
            close()
          },
          'onUpdate:show': close,
          onClosed: () => render(null, root),
        }),
        root,
      )
    function close() {
      if (!shown.value) return
      shown.value = false
      draw()
      resolve(chosen)
    }
    draw()
  })
}
