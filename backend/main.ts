/*
 * Starts the server with settings from the environment and prints its address and the test
 * accounts. Output begins only once the server is listening.
 */
import { PASSWORD, phoneOf, seededPeople } from './seed/people'
import { startServer } from './server'

const { PORT = '8080', HOST = '127.0.0.1', DATA = 'data' } = process.env
const { port } = await startServer({
  port: Number(PORT),
  host: HOST,
  data: DATA,
  live: process.argv.includes('--live'),
}).catch((error: NodeJS.ErrnoException) => {
  // Only a port in use gets a friendly message. Other errors are thrown again and keep their
  // stack.
  if (error.code !== 'EADDRINUSE') throw error
  console.error(`Port ${PORT} is already in use. Choose another one: PORT=8081 npm start`)
  process.exit(1)
})

console.log(`\nNovaru: http://${HOST === '0.0.0.0' || HOST === '127.0.0.1' ? 'localhost' : HOST}:${port}\n`)
if (!['127.0.0.1', 'localhost', '::1'].includes(HOST)) {
  console.warn(
    `Warning: With HOST=${HOST}, other devices can open Novaru. Payments, carrier login and text messages are simulated,\n` +
      'so anyone on the network can log in to any account. Do not enter real data.\n',
  )
}
console.log(`Test accounts (password ${PASSWORD}):`)
seededPeople.forEach(({ nickname, what }, position) => console.log(`  ${phoneOf(position)}  ${nickname}  ${what}`))
