import { beforeEach, vi } from 'vitest'

/**
 * Test files that run one after the other share a process and the packages in it: to load those anew would take longer
 * than the tests. Novaru's own code each file gets anew.
 */
vi.useRealTimers()
vi.unstubAllGlobals()
vi.unstubAllEnvs()
vi.resetModules()

/** Ten in the morning in Beijing: what is counted by the day must not depend on when somebody runs the tests. */
const startOfTest = () => void vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-23T02:00:00Z') })
startOfTest()
beforeEach(() => {
  if (!vi.isFakeTimers()) startOfTest()
})
