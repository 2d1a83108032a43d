import { beforeEach, vi } from 'vitest'

/**
 * Test files share packages, as loading them again would take longer than the tests. Only Novaru's own modules are
 * loaded again.
 */
vi.useRealTimers()
vi.unstubAllGlobals()
vi.unstubAllEnvs()
vi.resetModules()

/** 10:00 in Beijing, so that results don't depend on the time of day. */
const startOfTest = () => void vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-23T02:00:00Z') })
startOfTest()
beforeEach(() => {
  if (!vi.isFakeTimers()) startOfTest()
})
