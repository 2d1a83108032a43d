/*
 * Mounts the map and checks how an address is split into lines.
 */
import { expect, test } from 'vitest'
import { createApp } from 'vue'
import PlaceMap from './place-map.vue'

// A line holds 14 characters. The last address has 29, so its second line is cut and ends with
// "...".
test.each([
  ['姑苏区平江路一百二十八号书屋', ['姑苏区平江路一百二十八号书屋']],
  ['姑苏区 平江路一百二十八号书屋\n二楼', ['姑苏区平江路一百二十八号书屋', '二楼']],
  [
    '姑苏区平江路一百二十八号书屋姑苏区平江路一百二十八号书屋二',
    ['姑苏区平江路一百二十八号书屋', '姑苏区平江路一百二十八号书屋...'],
  ],
])('the address %s fits on two lines', (address, lines) => {
  const root = document.createElement('div')
  createApp(PlaceMap, { latitude: 31.3, longitude: 120.6, address }).mount(root)
  expect([...root.querySelectorAll('p span')].map(({ textContent }) => textContent)).toEqual(lines)
})
