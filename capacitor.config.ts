import type { CapacitorConfig } from '@capacitor/cli'

const config: CapacitorConfig = {
  appId: 'com.tavro.pet',
  appName: 'Tavro宠物',
  webDir: 'dist',
  backgroundColor: '#f8f8f8',
  plugins: {
    // requests leave from the phone, not from a web page: the services need not know the web view's origin
    CapacitorHttp: { enabled: true },
    // The app closes its start picture itself, once the first page stands. It does not fade: Android 12 would then forget
    // the style of the bars below.
    SplashScreen: { launchAutoHide: false, launchFadeOutDuration: 0 },
    // pages reach under the phone's bars and are light, so the text of the bars is dark
    SystemBars: { insetsHandling: 'native', initialViewportFitValueHint: 'cover', style: 'LIGHT' },
  },
}

export default config
