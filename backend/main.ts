import { PASSWORD, phoneOf, seededPeople } from './seed/people'
import { startServer } from './server'

const { PORT = '8080', HOST = '127.0.0.1', DATA = 'data' } = process.env
const { port } = await startServer({
  port: Number(PORT),
  host: HOST,
  data: DATA,
  live: process.argv.includes('--live'),
}).catch((error: NodeJS.ErrnoException) => {
  if (error.code !== 'EADDRINUSE') throw error
  console.error(`Port ${PORT} is taken. Choose another one: PORT=8081 npm start`)
  process.exit(1)
})

console.log(`\nNovaru: http://${HOST === '0.0.0.0' || HOST === '127.0.0.1' ? 'localhost' : HOST}:${port}\n`)
if (!['127.0.0.1', 'localhost', '::1'].includes(HOST)) {
  console.warn(
    `Warning: ${HOST} opens Novaru to the network. Payments, the carrier's login and text messages are stand-ins:\n` +
      'whoever reaches this address can log in as anyone and pay without money. Enter nothing real.\n',
  )
}
console.log(`Accounts (password ${PASSWORD}):`)
seededPeople.forEach(({ nickname, what }, position) => console.log(`  ${phoneOf(position)}  ${nickname}  ${what}`))
