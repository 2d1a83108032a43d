/** By which phone something is sent: it carries its id as a cookie. */
export const deviceIn = (cookies = '') => /(?:^|; )device=([\w-]+)/.exec(cookies)?.[1] ?? ''
