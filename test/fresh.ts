import { vi } from 'vitest'

/**
 * Test files that run one after the other share a process and the packages in it: to load those anew would take longer
 * than the tests. Novaru's own code each file gets anew.
 */
vi.useRealTimers()
vi.unstubAllGlobals()
vi.unstubAllEnvs()
vi.resetModules()
