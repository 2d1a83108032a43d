const findServiceWorker = () => navigator.serviceWorker?.getRegistration?.()
/** Notifications that the service worker has shown while the app was closed or hidden. */
const shownNotifications = async () => (await (await findServiceWorker())?.getNotifications?.()) ?? []
/** `data` as set by the service worker. It is missing if the notification only asks the user to open the app. */
const subjectOf = ({ data }: Notification) => (data as { about?: string } | null)?.about

/** Returns the subjects of the notifications. Closes those that only ask the user to open the app. */
export async function notifiedSubjects(): Promise<string[]> {
  const notifications = await shownNotifications()
  for (const notification of notifications) if (!notification.data) notification.close()
  return notifications.flatMap((notification) => subjectOf(notification) ?? [])
}
/** Closes the notification about a subject, or all notifications. */
export async function closeNotifications(about?: string) {
  for (const notification of await shownNotifications())
    if (about === undefined || subjectOf(notification) === about) notification.close()
}

const saveSubscription = (subscription: PushSubscription | null) =>
  fetch('/phone/subscription', {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ subscription }),
  })

/**
 * Lets the server wake the service worker for new push messages. Does nothing if the browser can't do that or the user
 * doesn't allow notifications.
 */
export async function subscribeToNotifications() {
  if (window.Notification?.permission !== 'granted') return
  const { pushManager } = (await navigator.serviceWorker?.ready) ?? {}
  if (!pushManager) return
  try {
    const { key: applicationServerKey } = (await (await fetch('/phone/push-key')).json()) as { key: string }
    const subscribe = () => pushManager.subscribe({ userVisibleOnly: true, applicationServerKey })
    const subscription = await subscribe().catch(async () => {
      // The server has another key than before.
      await (await pushManager.getSubscription())?.unsubscribe()
      return subscribe()
    })
    await saveSubscription(subscription)
  } catch {
    // Some phones have no push service. They show the messages when the app is opened.
  }
}
export async function unsubscribeFromNotifications() {
  await closeNotifications()
  const subscription = await (await findServiceWorker())?.pushManager?.getSubscription()
  if (!subscription) return
  await saveSubscription(null).catch(() => undefined)
  await subscription.unsubscribe().catch(() => undefined)
}
