interface ImportMetaEnv {
  /** name of the environment whose fixed values the build takes, see src/config/env.ts */
  readonly VUE_APP_ENV?: string
}

// it comes without types and exports nothing
declare module '@vant/touch-emulator'
