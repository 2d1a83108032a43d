import { BlockList, isIP } from 'node:net'

const local = new BlockList()
for (const [start, bits] of [
  ['127.0.0.0', 8],
  ['10.0.0.0', 8],
  ['172.16.0.0', 12],
  ['192.168.0.0', 16],
] as const)
  local.addSubnet(start, bits, 'ipv4')
local.addAddress('::1', 'ipv6')
local.addSubnet('fc00::', 7, 'ipv6')

/**
 * Whether a URL leads to this computer or its local network. Only `localhost` and numeric addresses can: any other name
 * could belong to somebody else, such as `127.0.0.1.example.com`.
 */
export function isLocal(url: string): boolean {
  const host = new URL(url).hostname.replace(/^\[|\]$/g, '')
  const version = isIP(host)
  return host === 'localhost' || (version > 0 && local.check(host, version === 6 ? 'ipv6' : 'ipv4'))
}
