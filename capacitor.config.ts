import type { CapacitorConfig } from '@capacitor/cli'

const config: CapacitorConfig = {
  appId: 'com.tavro.pet',
  appName: 'Tavro宠物',
  webDir: 'dist',
  backgroundColor: '#f8f8f8',
  plugins: {
    // requests leave from the phone, not from a web page: the services need not know the web view's origin
    CapacitorHttp: { enabled: true },
    // The app closes its start picture itself, once the first page stands. If it faded, Android 12 and later would take
    // the style of the bars from the theme again: a white clock on white pages.
    SplashScreen: { launchAutoHide: false, launchFadeOutDuration: 0 },
    // pages reach under the phone's bars and are light, so the text of the bars is dark
    SystemBars: { insetsHandling: 'native', initialViewportFitValueHint: 'cover', style: 'LIGHT' },
  },
}

export default config
