/*
 * Repeats delicate journeys in WebKit, the engine of iPhones, and is skipped where that browser
 * isn't installed. Each test starts its own browser as a given test user, acts through the
 * helper's taps and texts, and looks into the page with functions that run there. Such functions
 * are sent as source text, so they can't use variables of the test around them. Fixed pauses cover
 * animations and delays that have no visible end to wait for.
 */
import sharp from 'sharp'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { seededPerson } from '../backend/seed/people'
import { userIdIn } from '../backend/shared/request/people'
import { hasWebKit } from '../scripts/browsers.mjs'
import { openIphone } from './iphone'
import { pageText, startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
/**
 * These numbers are positions of seeded people, counted from 1. The same number selects the user
 * to log in and, through `seededPerson`, the partner of a chat.
 */
const SONG = 13
const SU = 2
const PARENT = 12
const BOSS = 3
/**
 * Runs in the page and returns the centre of each planet in CSS pixels.
 */
const places = () =>
  [...document.querySelectorAll('.planet')].map((planet) => {
    const { left, top, width, height } = planet.getBoundingClientRect()
    return { name: planet.ariaLabel, x: left + width / 2, y: top + height / 2 }
  })

test.runIf(hasWebKit())(
  'on an iPhone the planets are visible, can be tapped and lead back to the home tab',
  async () => {
    const phone = await openIphone(testApp.address, SONG)
    /** Returns planets that aren't visible: the area around their centre is too dark. */
    async function missing() {
      const [picture, planets] = [await phone.picture(), await phone.run(places)]
      const brightness = planets.map(async ({ x, y }) => {
        // A square of 20 by 20 around the centre: x = 195.4 and y = 300 give left 185 and top 290.
        // The left edge is kept at 0 or above, as `sharp` rejects negative offsets.
        const region = { left: Math.max(0, Math.round(x) - 10), top: Math.round(y) - 10, width: 20, height: 20 }
        // `stats` reads the original input and ignores pending steps such as `extract`, so the
        // cut-out has to be written to a buffer first.
        const { channels } = await sharp(await sharp(picture).extract(region).toBuffer()).stats()
        // Takes the strongest channel, so that a planet in one pure colour counts as bright: 0, 0,
        // 200 gives 200, while the average would be 67.
        return Math.max(...channels.map(({ mean }) => mean))
      })
      const bright = await Promise.all(brightness)
      return planets.filter((_, index) => bright[index] < 90).map(({ name }) => name)
    }
    async function expectPlanets() {
      await pause(2500)
      // Planets move while the picture is taken, so one picture may miss some.
      await expect.poll(missing).toEqual([])
    }
    try {
      await phone.open(testApp.address + '/#/pages/tabbar/home')
      await phone.find('缘分情感 Lunetta')
      await expectPlanets()
      await phone.tap('我的')
      await phone.find('编辑资料')
      await pause(1000)
      await phone.tap('首页')
      await expectPlanets()
      await phone.tap('缘分情感 Lunetta')
      await phone.find('喜讯')
      await phone.back()
      await phone.find('家族寻根 Kelvaro')
      await expectPlanets()
    } finally {
      // The helper starts a driver and a virtual screen as processes of their own. Without this
      // they would keep running after a failed test.
      await phone.close()
    }
  },
)

test.runIf(hasWebKit())(
  'on an iPhone the back button closes a dialog of the first page, and then opens the home tab',
  async () => {
    const phone = await openIphone(testApp.address, SONG)
    try {
      // Opens an inner page directly, without passing the home tab. The first step back may close
      // just the dialog, so the order button must still be there, and the second has to lead to
      // the home tab.
      await phone.open(testApp.address + '/#/pages-vq/xuqiu/dingdan?id=301&name=空调维修')
      await phone.tap('请选择上门地址')
      await phone.find('选择位置')
      await phone.back()
      await phone.find('立即下单并支付')
      await phone.back()
      await phone.find('家族寻根 Kelvaro')
    } finally {
      await phone.close()
    }
  },
)

test.runIf(hasWebKit())('an iPhone can send a picture in a chat, which stays at its end while it loads', async () => {
  const [phone, su] = [await openIphone(testApp.address, SONG), await testApp.phone(SU)]
  const chat = (position: number) =>
    `${testApp.address}/#/pages-lnq/news/chatFrame/chatFrame?recvId=${userIdIn('lnq', seededPerson(position).id)}`
  try {
    await phone.open(chat(SU))
    // The first chat starts with a welcome video. Any tap closes it.
    await phone.element('.welcome')
    // The welcome video lies on top, so it gets this tap. The field is then looked up again to
    // type into it.
    await phone.tap('发消息...')
    await phone.type(await phone.find('发消息...'), '看，雪下大了')
    await phone.tap('发送')
    // Has to come before the tap on the album, which would otherwise open the dialog.
    await phone.suppressFileDialog()
    // The app would take an immediate tap for a double tap on "发送".
    await pause(500)
    await phone.tap('更多')
    await phone.tap('相册')
    await phone.tap('允许')
    // The driver needs an absolute path, hence the working directory in front.
    await phone.type(await phone.element('input[type=file]'), `${process.cwd()}/public/seed/home-05.jpg`)
    await su.goto(chat(SONG))
    await pageText(su, '看，雪下大了').waitFor()
    // Checks that the other user's browser has really loaded the picture. A broken image has a
    // natural width of 0.
    await su.waitForFunction(() =>
      [...document.querySelectorAll('.chat-view img')].some(
        (picture) => (picture as HTMLImageElement).naturalWidth > 500,
      ),
    )

    await phone.run(() => {
      const content = document.querySelector('.chat-view .content')!
      // The entry grows twice before the first scroll event.
      const heights = ['1000px', '1300px']
      const grow = () => ((content.lastElementChild as HTMLElement).style.height = heights.shift() ?? '1300px')
      // An observer reports once as soon as it starts, which sets 1000px. That change triggers it
      // again and sets 1300px. Later calls repeat 1300px, so the growth ends there.
      new ResizeObserver(grow).observe(content)
    })
    await pause(500)
    // The part of the chat below the visible area. A scroll height of 2000, scrolled by 1200 in a
    // window of 800, gives 0.
    const distanceToEnd = await phone.run(() => {
      const { scrollHeight, scrollTop, clientHeight } = document.querySelector('.chat-view .scroll')!
      return scrollHeight - scrollTop - clientHeight
    })
    expect(distanceToEnd).toBeLessThan(2)
  } finally {
    await phone.close()
  }
})

test.runIf(hasWebKit())('on an iPhone each swipe shows the next video', async () => {
  const phone = await openIphone(testApp.address, SONG)
  const place = () =>
    phone.run(() => {
      const pager = document.querySelector('.video-pager')!
      // The position in videos, with a fraction while the pager is between two of them.
      return pager.scrollTop / pager.clientHeight
    })
  try {
    await phone.open(testApp.address + '/#/pages-pmz/index/index')
    await phone.element('.video-pager video')
    const places = []
    for (let flick = 0; flick < 10; flick++) {
      await phone.run(() => {
        const pager = document.querySelector('.video-pager')!
        // Scrolls by one screen from a script in place of a finger, then leaves a second for the
        // pager to settle.
        pager.scrollBy(0, pager.clientHeight)
      })
      await pause(1000)
      places.push(Math.round(await place()))
    }
    expect(places).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10])
  } finally {
    await phone.close()
  }
})

test.runIf(hasWebKit())('on an iPhone the first tap after writing a long text hits its button', async () => {
  const phone = await openIphone(testApp.address, BOSS)
  try {
    await phone.open(testApp.address + '/#/pages-kvr/quib/zupu/zupuChuangJian')
    await phone.type(await phone.find('请输入家谱简介'), '颖川堂')
    await phone.run(() => {
      const field = document.activeElement as HTMLTextAreaElement
      // Setting the value from a script fires no event, so the `input` event has to be sent by
      // hand for the app to notice the text. It bubbles, as typed input does. The field is the
      // active element because `type` has just focused it.
      field.value = '颖川堂\n'.repeat(60)
      field.dispatchEvent(new Event('input', { bubbles: true }))
    })
    await pause(500)
    // Scrolls further than the page is long. The browser stops at the end, where the button is.
    await phone.run(() => document.activeElement!.closest('.page-scroll')!.scrollBy(0, 5000))
    await phone.tap('下一步')
    // `tap` doesn't check whether the page reacted. A tap that was lost shows up here, when the
    // message about the missing name doesn't appear.
    await phone.find('请输入家谱名称')
  } finally {
    await phone.close()
  }
})

/**
 * Replaces the camera with changing colours and a silent microphone. Patches the prototype, because WebKit ignores
 * changes to `mediaDevices`.
 */
function playCamera() {
  const screen = Object.assign(document.createElement('canvas'), { width: 320, height: 180 })
  const context = screen.getContext('2d')!
  setInterval(() => {
    // The hue moves by 100 degrees per second, so the recorder keeps getting new frames.
    context.fillStyle = `hsl(${performance.now() / 10}, 80%, 50%)`
    context.fillRect(0, 0, screen.width, screen.height)
  }, 30)
  // A request with video gets the canvas stream, which has no sound. Any other gets an audio
  // stream with nothing connected to it, which is silent.
  MediaDevices.prototype.getUserMedia = async (wishes) =>
    wishes?.video ? screen.captureStream(30) : new AudioContext().createMediaStreamDestination().stream
}

// The recorder sometimes doesn't start in the desktop build of WebKit.
test.runIf(hasWebKit())('an iPhone can record a video', { retry: 3 }, async () => {
  const phone = await openIphone(testApp.address, PARENT)
  try {
    await phone.open(testApp.address + '/#/pages-pmz/tabbar/babyaskme/babyaskme')
    // Must follow `open`, because loading a page discards the patch, and precede the tap that
    // makes the app ask for the camera.
    await phone.run(playCamera)
    await phone.tap('上传')
    // Looks for the name of each permission before allowing it, so the two requests have to come
    // in this order.
    for (const wish of ['相机', '麦克风']) {
      await phone.find(`应用想使用您的${wish}`)
      await phone.tap('允许')
    }
    await phone.tap('拍摄')
    // Gives the recorder three seconds of pictures before it is paused. The form for publishing is
    // the sign that a usable recording came out.
    await pause(3000)
    await phone.tap('暂停')
    await phone.tap('下一步')
    await phone.find('发布类型')
  } finally {
    await phone.close()
  }
})
