import type { Page } from 'playwright-core'

const SECONDS = 12

/** How much of a core an altar takes on which candles and a lamp burn, without music and while nobody does anything. */
export async function altar(phone: Page, address: string, slower: number): Promise<string> {
  await phone.goto(address + '/#/pages/tabbar/home')
  const hall = await phone.evaluate(async () => {
    const token = JSON.parse(localStorage.getItem('access_token')!)
    const ask = async (path: string) => (await fetch('/vaxi-api/qpapi/' + path, { headers: { token } })).json()
    await ask('user/updateYinyue?yinyue=1')
    return (await ask('JST/queryJiSiTangRecord?userid=&name=&type=0')).data[0].ji_si_tang_id as string
  })
  await phone.goto('about:blank')
  await phone.goto(`${address}/#/pages-kvr/jisi/jisi1?type=1&citangID=${hall}`)
  await phone.locator('.altar-candle .altar-flame').first().waitFor()
  // By then everything has been fetched and drawn, and the cranes have gone by.
  await phone.waitForTimeout(20_000)

  const session = await phone.context().browser()!.newBrowserCDPSession()
  const used = async () => {
    const { processInfo } = await session.send('SystemInfo.getProcessInfo')
    return processInfo.reduce(
      (sum, { type, cpuTime }) => sum + (type === 'renderer' || type === 'GPU' ? cpuTime : 0),
      0,
    )
  }
  const before = await used()
  await phone.waitForTimeout(SECONDS * 1000)
  const share = ((await used()) - before) / SECONDS
  return `${(share * slower * 100).toFixed(0)} % of a core`
}
