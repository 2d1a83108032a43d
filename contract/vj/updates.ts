/** An update on offer. The update page takes it as JSON in its query, as `updata_info`. */
export interface UpdateInfo {
  version: string
  /** Address of the package: ".apk" the whole app, ".wgt" a patch. */
  now_url: string
  /** 1: install it without asking. */
  silent: 0 | 1
  /** 1: the user can't put it off. */
  force: 0 | 1
  /** 1: ask before it is loaded over anything but Wi-Fi. */
  net_check: 0 | 1
  note: string
}

declare module 'contract' {
  /** Stored keys of updates. */
  interface Stored {
    /** Path of a package that is installed when the app comes to the front. */
    anzhuangb: string
    /** The version that the user put off. */
    update_ignore: string
  }
  interface Account {
    /**
     * `versiosn`: the installed version, with `updateType` 2 that of the resources. `updateType` 1 asks for the whole
     * app, 2 for a patch; the about page sends neither it nor `net_check`.
     */
    'POST AppVersion/appversion': {
      ask: { phonetype: string; versiosn: string; updateType?: 1 | 2; net_check?: 1 }
      /** 1 or "true": there is an update. */
      answer: { is_update?: number | string | null } | null
    }
  }
}
