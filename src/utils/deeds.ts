/** Such paths begin with what they do, but for a few. */
const DOES =
  /\/((add|confirm|create|delete|del|end|exchange|save|update)[A-Z]\w*|ball\/(get|send)|smsSend|toHello|waiterjiedan)$/

/** Some backends change things by GET, too: whether a call without a body does. */
export const changes = (url: string) => DOES.test(url.split('?')[0]) || undefined
