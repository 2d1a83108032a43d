import { table, together, type Row } from './store'

const seeds: { name: string; fill: () => void }[] = []
const sown = table<Row>('seeds')

/** Content to begin with. It is filled in once, also into a database that is older than this seed. */
export const seed = (name: string, fill: () => void) => void seeds.push({ name, fill })

export function sow() {
  for (const { name, fill } of seeds) {
    if (sown.get(name)) continue
    together(() => {
      fill()
      sown.add({ id: name })
    })
  }
}
