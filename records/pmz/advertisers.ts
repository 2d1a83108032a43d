/** What an advertiser can be reached by. */
export const ADVERTISER_PHONE = /^1[2-9]\d{9}$/
export const ADVERTISER_EMAIL = /^\w+([-.]\w+)*@[a-z\d]+([.-][a-z\d]+)*\.[a-z\d]+$/i
