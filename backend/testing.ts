import { methodOf } from './shared/request/routes'
import { createBackend, type Backend } from './app'
import { PASSWORD, phoneOf } from './seed/people'

/** Creates the backends with a new database in memory, and functions that send requests like the app. */
export function openBackends() {
  const backend = createBackend(':memory:')
  return { app: backend, ...callers(backend) }
}

export function callers(backend: Pick<Backend, 'fetch' | 'connect'>) {
  /** Sends a request. `endpoint` is "PUT zvra/article", for example, or only a path for its default method. */
  async function request(endpoint: string, data: object | FormData = {}, token = '', device = 'test') {
    const [address, method = methodOf(address)] = endpoint.split(' ').reverse()
    const isQuery = method === 'GET'
    const path = isQuery ? `${address}?${new URLSearchParams(data as Record<string, string>)}` : address
    const body = isQuery ? undefined : data instanceof FormData ? data : JSON.stringify(data)
    const headers = {
      token,
      cookie: `device=${device}`,
      ...(!(data instanceof FormData) && { 'content-type': 'application/json' }),
    }
    const response = await backend.fetch(new Request('http://app/vaxi-api/' + path, { method, headers, body }))
    return response.json()
  }
  return {
    request,
    /** `position` is the number of a test user, from 1. */
    async logIn(position: number) {
      const login = { username: phoneOf(position - 1), password: PASSWORD, type: 'mima' }
      const { data: token, map } = await request('vj/login', login)
      return {
        token: token as string,
        map,
        request: (path: string, data?: object | FormData) => request(path, data, token),
        /**
         * Creates an order at the current price. Sends a wrong price first, because the refusal contains the correct
         * one.
         */
        async order(path: string, order: object) {
          const { map } = await request(path, { ...order, money: 0 }, token)
          return request(path, { ...order, money: map?.money }, token)
        },
      }
    },
    /** Confirms a payment in the simulated payment app. `order` is the id of the payment. */
    async payOnPhone(order: string): Promise<{ cents: number; paid: boolean }> {
      const [method, headers] = ['POST', { 'content-type': 'application/json' }]
      const body = JSON.stringify({ order, provider: 'alipay' })
      await backend.fetch(new Request('http://app/phone/pay', { method, headers, body }))
      return (await backend.fetch(new Request(`http://app/phone/pay?order=${order}`))).json()
    },
    open(path: string, token: string, device = 'test') {
      // eslint-disable-next-line @typescript-eslint/no-explicit-any -- frames differ from socket to socket
      const frames: any[] = []
      let isClosed = false
      const handlers = backend.connect('/' + path, token, device, {
        send: (text) => frames.push(text.startsWith('[D') ? text : JSON.parse(text)),
        ping: (arrived) => arrived(),
        close: () => (isClosed = true),
      })
      return {
        frames,
        refused: !handlers,
        send: (frame: object) => handlers!.message(JSON.stringify(frame)),
        sendText: (text: string) => handlers!.message(text),
        close: () => handlers!.closed(),
        isClosed: () => isClosed,
      }
    },
  }
}

/** Returns the processor time of `work`, in ms. Unlike the duration, it doesn't depend on the load of the machine. */
export async function cpuTimeOf(work: () => Promise<unknown>) {
  const startUsage = process.cpuUsage()
  await work()
  const { user, system } = process.cpuUsage(startUsage)
  return (user + system) / 1000
}
