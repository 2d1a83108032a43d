/** An available update of the app. */
export interface UpdateInfo {
  version: string
  /** URL of the package: ".apk" for the whole app, ".wgt" for a patch. */
  now_url: string
  /** 1 to install a patch without asking. */
  silent: 0 | 1
  /** 1 if the window that offers the update has no close button. */
  force: 0 | 1
  /** 1 to ask before downloading without Wi-Fi. */
  net_check: 0 | 1
  note: string
}

declare module 'contract' {
  interface Stored {
    /** Path of a downloaded package. */
    anzhuangb: string
    /** Version of the update whose window the user has closed. */
    update_ignore: string
  }
  interface Account {
    /** `versiosn` is the installed version. `updateType`: 1 whole app, 2 patch. */
    'POST AppVersion/appversion': {
      request: { phonetype: string; versiosn: string; updateType?: 1 | 2; net_check?: 1 }
      /** 1 or "true" if there is an update. */
      response: { is_update?: number | string | null } | null
    }
  }
}
