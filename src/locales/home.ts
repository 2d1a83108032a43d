/*
 * Words the home tab and the login and sign-up entries that lead to it.
 */
import type { Texts } from '.'

/**
 * The numbers in `title1` to `title6` carry no meaning beyond telling the sections apart: 1 is the
 * memorial hall, 2 the ancestral hall, 4 the genealogy. Plain `title` is the login greeting, so
 * renumbering would put wrong names on the sections.
 */
export default {
  home: ['首页', '首頁', 'Home'],
  title: ['欢迎登录', '歡迎登錄', 'Welcome'],
  login: ['登录', '登錄', 'Log In'],
  kvr: ['欢迎来到Kelvaro', '歡迎來到Kelvaro', 'Welcome to Kelvaro'],
  passlogin: ['密码登录', '密碼登錄', 'Log in with password'],
  yzmlogin: ['验证码登录', '驗證碼登錄', 'Log in with code'],
  zhuce: ['注册', '註冊', 'Sign Up'],
  zhuce1: ['注册新账号', '註冊新賬號', 'Create a new account'],
  title1: ['怀恩堂', '懷恩堂', 'Memorial Hall'],
  title2: ['祠堂', '祠堂', 'Ancestral Hall'],
  title3: ['公祭馆', '公祭館', 'Public Memorial Hall'],
  title4: ['家谱', '家譜', 'Genealogy'],
  title5: ['姓氏文化', '姓氏文化', 'Surname Culture'],
  title6: ['老黄历', '老黃曆', 'Almanac'],
  almanacNote: ['今日宜忌 · 时辰吉凶', '今日宜忌 · 時辰吉凶', 'Good and bad hours'],
  locationServiceDisabled: ['定位服务未开启', '定位服務未開啟', 'Location is off'],
  enableLocationToViewRegion: [
    '开启定位后查看当前地区哦～',
    '開啟定位後查看當前地區哦～',
    'Turn on location to see your region',
  ],
  goToEnable: ['去开启', '去開啟', 'Turn On'],
  storyCollection: ['故事收藏', '故事收藏', 'Saved Stories'],
  riteReminder: ['祭祀提醒', '祭祀提醒', 'Rite Reminder'],
  openHall: ['跳转', '跳轉', 'Open'],
} satisfies Texts
