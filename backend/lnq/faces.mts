/** Runs as a separate process, which looks for faces on portraits. */
import { readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import { pathToFileURL } from 'node:url'
import type { Config, Human } from '@vladmandic/human'

// The package doesn't export this version, which needs no native code.
const folder = dirname(createRequire(import.meta.url).resolve('@vladmandic/human'))
const script = pathToFileURL(join(folder, 'human.esm.js')).href
// The detector is made for browsers, where it loads its models from the network.
Object.assign(globalThis, {
  WorkerGlobalScope: class {},
  fetch: async (url: string) => {
    const type = url.endsWith('.json') ? 'application/json' : 'application/octet-stream'
    return new Response(await readFile(new URL(url)), { headers: { 'content-type': type } })
  },
})

const off = { enabled: false }
const config: Partial<Config> = {
  backend: 'cpu',
  modelBasePath: new URL('../models/', script).href,
  // Otherwise, similar pictures get the result of the previous one.
  cacheSensitivity: 0,
  filter: off,
  // Without the mesh, cats have faces, too.
  face: {
    detector: { minConfidence: 0.1 },
    mesh: { enabled: true },
    iris: off,
    description: off,
    emotion: off,
    antispoof: off,
    liveness: off,
  },
  body: off,
  hand: off,
  object: off,
  gesture: off,
  segmentation: off,
}
const loading = import(script).then(async (module) => {
  const human: Human = new module.Human(config)
  await human.load()
  return human
})

interface Portrait {
  pixels: Uint8Array
  width: number
  height: number
}
async function hasFace({ pixels, width, height }: Portrait): Promise<boolean> {
  const human = await loading
  const tensor = human.tf.tensor(Float32Array.from(pixels), [1, height, width, 3], 'float32')
  const { face, error } = await human.detect(tensor)
  human.tf.dispose(tensor)
  if (error) throw new Error(error)
  return face.length > 0
}
process.on('message', (portrait: Portrait) => {
  const answer = hasFace(portrait).catch(() => null)
  void answer.then((found) => process.send!(found))
})
process.on('disconnect', () => process.kill(process.pid, 'SIGKILL'))
