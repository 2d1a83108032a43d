import { type ChildProcess, fork } from 'node:child_process'
import { once } from 'node:events'
import { restartableWorker } from './queues'

/** Sends a job to a process and returns the reply. Rejects if the process ends first. */
async function reply(child: ChildProcess, job: object) {
  const replied = new AbortController()
  const ended = once(child, 'exit', replied).then(() => Promise.reject(new Error('The process has ended')))
  try {
    child.send(job)
    const [answer] = await Promise.race([once(child, 'message', replied), ended])
    return answer
  } finally {
    replied.abort()
  }
}

/**
 * Returns a function that sends a job to a separate process, and returns its reply. The result is `undefined` if the job
 * takes longer than `timeoutMs`. Tries twice if the process ends, then rejects.
 */
export function processFor<Job extends object, Reply>(file: string, timeoutMs: number) {
  const withProcess = restartableWorker(
    () => {
      const execArgv = file.endsWith('.mts') ? ['--import', 'tsx'] : []
      const child = fork(file, { execArgv, serialization: 'advanced' })
      // `reply` handles errors. Without a listener, they would end the backends.
      child.on('error', () => {})
      // Let the backends exit although this process is still running.
      child.unref()
      child.channel!.unref()
      return child
    },
    // A busy process wouldn't notice the end of its connection.
    (child) => child.kill('SIGKILL'),
    timeoutMs,
  )
  const run = (job: Job): Promise<Reply | undefined> => withProcess((child) => reply(child, job))
  return (job: Job) => run(job).catch(() => run(job))
}
