/*
 * Holds the user's session, profile flags, text size, video records, contact requests and city,
 * and mirrors them in storage. The state is filled from storage when the store is created; after
 * that, the setters change a field and write the same value under its key, so that a reload
 * restores it. Personal data is listed in one table that logging out works through, while text
 * size and city are not in it and therefore stay.
 */
import type { OwnProfile } from 'contract/lnq/profiles'
import { defineStore } from 'pinia'
import { storage } from '@/platform/storage'

type UserId = string | number
type ContactKind = 'tel' | 'wechat'
type City = string | null | undefined | { city?: string; code?: string }

const THREE_HOURS = 10_800_000
const SCALES = [1, 1.15, 1.3]
const CLASSES = ['font-standard', 'font-large', 'font-extra-large']
/**
 * Maps a state field to its storage key and its value when nobody is logged in. The two names can
 * differ, as for eventVideoLastShownDates. A personal field missing here would survive forgetUser;
 * the token is handled by clearToken.
 */
const personalFields = {
  userInfo: ['userInfo', null],
  isRealNameVerified: ['isRealNameVerified', false],
  isMember: ['isMember', 0],
  gender: ['gender', ''],
  passwordStatus: ['passwordStatus', '1'],
  eventVideoLastShownDates: ['event_video_last_shown_dates', {}],
  contactApplyRecords: ['contact_apply_records', {}],
} as const

const LEVELS = [0, 1, 2] as const
/**
 * Accepts numbers and numeric text: '2' gives 2. For 3 or 'abc' nothing is found and the level is
 * 0, so the result is a valid index into SCALES and CLASSES.
 */
const sizeLevel = (value: unknown) => LEVELS.find((level) => value !== null && level === Number(value)) ?? 0
/**
 * Boolean() would not do here, as the text 'false' is truthy.
 */
const isTrue = (value: unknown) => value === true || value === 'true'

export const useUserStore = defineStore('user', {
  state: () => ({
    token: storage.get('access_token'),
    userInfo: storage.get('userInfo') || null,
    isRealNameVerified: storage.get('isRealNameVerified') || false,
    isMember: storage.get('isMember') || 0,
    gender: storage.get('gender'),
    fontSizeValue: sizeLevel(storage.get('fontSizeValue')),
    followSystem: isTrue(storage.get('followSystem')),
    passwordStatus: storage.get('passwordStatus') || '1',
    eventVideoLastShownDates: storage.get('event_video_last_shown_dates') || {},
    contactApplyRecords: storage.get('contact_apply_records') || {},
    currentCity: storage.get('currentCity') || '未定位',
    currentCityCode: storage.get('currentCityCode') || '320500',
    locatedCity: storage.get('locatedCity'),
    locatedCityCode: storage.get('locatedCityCode'),
  }),
  getters: {
    isLogin: ({ token }) => token !== '',
    hasPassword: ({ passwordStatus }) => passwordStatus === '2',
    fontScale: ({ fontSizeValue }) => SCALES[fontSizeValue] ?? 1,
    fontSizeClass: ({ fontSizeValue }) => CLASSES[fontSizeValue] ?? CLASSES[0],
  },
  actions: {
    setToken(token: string) {
      this.token = token
      storage.set('access_token', token)
    },
    clearToken() {
      this.token = ''
      storage.remove('access_token')
    },
    setUserInfo(info: OwnProfile) {
      this.userInfo = info
      storage.set('userInfo', info)
      // A profile without passwordStatus leaves the stored status as it was.
      if (info.passwordStatus) this.setPasswordStatus(String(info.passwordStatus) as '1' | '2')
      this.isRealNameVerified = Number(info.authStatus) === 1
      storage.set('isRealNameVerified', this.isRealNameVerified)
    },
    clearUserInfo() {
      this.userInfo = null
      storage.remove('userInfo')
    },
    forgetUser() {
      this.clearToken()
      for (const [key] of Object.values(personalFields)) storage.remove(key)
      // Takes a function because $patch merges nested objects when it gets an object: an empty {}
      // would then leave the old video and contact records in place.
      this.$patch((state) => {
        // The empty values are cloned so that the state shares no object with personalFields,
        // where a later change would alter the default.
        for (const [field, [, empty]] of Object.entries(personalFields))
          Object.assign(state, { [field]: structuredClone(empty) })
      })
    },
    setPasswordStatus(status: '1' | '2') {
      this.passwordStatus = status
      storage.set('passwordStatus', status)
    },
    setFontSize(level: unknown) {
      this.fontSizeValue = sizeLevel(level)
      storage.set('fontSizeValue', this.fontSizeValue)
    },
    setFollowSystem(flag: unknown) {
      this.followSystem = isTrue(flag)
      storage.set('followSystem', this.followSystem)
    },
    initFontSize() {
      // An entry that reads as '' leaves the current value alone instead of resetting it.
      if (storage.get('fontSizeValue') !== '') this.fontSizeValue = sizeLevel(storage.get('fontSizeValue'))
      if (storage.get('followSystem') !== '') this.followSystem = isTrue(storage.get('followSystem'))
    },

    // Uses the device's local date, so the day changes at local midnight. 7 March 2025 gives
    // '2025-03-07'.
    getTodayDateString() {
      const now = new Date()
      return [now.getFullYear(), now.getMonth() + 1, now.getDate()]
        .map((part) => String(part).padStart(2, '0'))
        .join('-')
    },
    // An entry from an earlier day no longer equals today's date, so nothing has to expire it. Ids
    // 7 and '7' are the same object key.
    hasWatchedVideoToday(userId: UserId) {
      return Boolean(userId) && this.eventVideoLastShownDates[userId] === this.getTodayDateString()
    },
    markVideoWatchedToday(userId: UserId) {
      if (userId) this.setWatched({ ...this.eventVideoLastShownDates, [userId]: this.getTodayDateString() })
    },
    clearVideoWatchRecord(userId?: UserId) {
      // Without a userId the filter rejects every entry, which clears the whole record. Object
      // keys are text, hence the String(userId).
      const others = Object.entries(this.eventVideoLastShownDates).filter(([id]) => userId && id !== String(userId))
      this.setWatched(Object.fromEntries(others))
    },
    setWatched(dates: Record<string, string>) {
      this.eventVideoLastShownDates = dates
      storage.set('event_video_last_shown_dates', dates)
    },

    /** Stores whether the user has requested another user's phone number or WeChat ID. */
    setContactApply(userId: UserId, kind: ContactKind, applied: boolean, time?: Date | number) {
      if (!userId || !kind) return
      const applyTime = time instanceof Date ? time.getTime() : (time ?? Date.now())
      const before = this.contactApplyRecords[userId]
      // Copies both levels, so that a request for 'wechat' keeps the same user's earlier 'tel'
      // entry.
      this.contactApplyRecords = {
        ...this.contactApplyRecords,
        [userId]: { ...before, [kind]: { applied, applyTime } },
      }
      storage.set('contact_apply_records', this.contactApplyRecords)
    },
    hasAppliedContact(userId: UserId, kind: ContactKind) {
      return this.contactApplyRecords[userId]?.[kind]?.applied === true
    },
    // Needs a request that is still marked as applied, has a time and is younger than the limit.
    // An age of 10,799,999 ms counts, 10,800,000 ms does not.
    isContactApplyWithinThreeHours(userId: UserId, kind: ContactKind) {
      const time = this.getContactApplyTime(userId, kind)
      return this.hasAppliedContact(userId, kind) && time !== null && Date.now() - time.getTime() < THREE_HOURS
    },
    getContactApplyTime(userId: UserId, kind: ContactKind) {
      const time = this.contactApplyRecords[userId]?.[kind]?.applyTime
      return time ? new Date(time) : null
    },

    setCurrentCity(place: City, code?: string) {
      // typeof null is 'object' too, so null passes through as it is and the ?. below leads to the
      // defaults. If place is an object, the separate code argument is ignored.
      const chosen = typeof place === 'object' ? place : { city: place, code }
      this.currentCity = chosen?.city || '未定位'
      this.currentCityCode = chosen?.code || '320500'
      storage.set('currentCity', this.currentCity)
      storage.set('currentCityCode', this.currentCityCode)
    },
    setLocatedCity(place: City, code?: string) {
      const found = typeof place === 'object' ? place : { city: place, code }
      // Unlike the current city, an unknown location stays empty and gets no default city.
      this.locatedCity = found?.city || ''
      this.locatedCityCode = found?.code || ''
      storage.set('locatedCity', this.locatedCity)
      storage.set('locatedCityCode', this.locatedCityCode)
    },
    clearLocationInfo() {
      for (const key of ['currentCity', 'currentCityCode', 'locatedCity', 'locatedCityCode'] as const)
        storage.remove(key)
      this.$patch({ currentCity: '未定位', currentCityCode: '320500', locatedCity: '', locatedCityCode: '' })
    },
  },
})
