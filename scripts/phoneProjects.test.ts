import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { expect, it } from 'vitest'

/* What each plug-in needs the user's leave for. A new one has its row here, and its permissions in both projects. */
const location = {
  android: ['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'],
  // the App Store wants both texts, though the phone shows only the second one
  ios: ['NSLocationAlwaysAndWhenInUse', 'NSLocationWhenInUse'],
}
const camera = { android: [], ios: ['NSCamera', 'NSPhotoLibrary', 'NSPhotoLibraryAdd'] }
// up to Android 10, where an app keeps no pictures of its own in the album
const files = { android: ['READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE'], ios: [] }
const none = { android: [], ios: [] }
const needs: Record<string, { android: string[]; ios: string[] }> = {
  core: { android: ['INTERNET'], ios: [] },
  android: none,
  ios: none,
  app: none,
  'app-launcher': none,
  camera,
  clipboard: none,
  device: none,
  filesystem: files,
  geolocation: location,
  // declares its own
  network: none,
  share: none,
  'splash-screen': none,
}

const read = (path: string) => readFileSync(path, 'utf8')
const { dependencies, version } = JSON.parse(read('package.json')) as {
  dependencies: Record<string, string>
  version: string
}
const plugins = Object.keys(dependencies).flatMap(name => /^@capacitor\/(.+)$/.exec(name)?.[1] ?? [])
const wanted = (phone: 'android' | 'ios') => plugins.flatMap(name => needs[name]?.[phone] ?? []).sort()
const found = (path: string, pattern: RegExp) => [...read(path).matchAll(pattern)].map(([, name]) => name).sort()

it('both phones are asked for what the plug-ins need, and for nothing else', () => {
  expect(plugins.filter(name => !needs[name])).toEqual([])
  const manifest = 'android/app/src/main/AndroidManifest.xml'
  expect(found(manifest, /uses-permission android:name="android\.permission\.(\w+)"/g)).toEqual(wanted('android'))
  expect(found('ios/App/App/Info.plist', /<key>(\w+)UsageDescription<\/key>\s*<string>[^<]+<\/string>/g)).toEqual(
    wanted('ios'),
  )
})

const xcode = 'ios/App/App.xcodeproj/project.pbxproj'

it('both phones take the app as an update', () => {
  const gradle = 'android/app/build.gradle'
  const versions = [...found(gradle, /versionName "(.+)"/g), ...found(xcode, /MARKETING_VERSION = (.+);/g)]
  expect(new Set(versions)).toEqual(new Set([version]))
  const codes = [...found(gradle, /versionCode (\d+)/g), ...found(xcode, /CURRENT_PROJECT_VERSION = (\d+);/g)]
  expect(new Set(codes).size).toBe(1)
  // a phone refuses a code below that of the app it has
  expect(Number(codes[0])).toBeGreaterThanOrEqual(38)
})

it('phones that are too old for the app cannot install it', () => {
  const [oldest] = found('README.md', /iOS ([\d.]+) on/g)
  expect(new Set(found(xcode, /IPHONEOS_DEPLOYMENT_TARGET = (.+);/g))).toEqual(new Set([oldest]))
  expect(found('ios/App/Podfile', /platform :ios, '(.+)'/g)).toEqual([oldest])
})

const privacy = 'PrivacyInfo.xcprivacy'

it('the App Store is told the reasons that the plug-ins ask an app to give', () => {
  const guides = plugins.map(name => `node_modules/@capacitor/${name}/README.md`).filter(path => existsSync(path))
  const asked = guides.flatMap(path => found(path, /(NSPrivacyAccessedAPICategory\w+)/g))
  expect(new Set(found(`ios/App/App/${privacy}`, /<string>(NSPrivacyAccessedAPICategory\w+)/g))).toEqual(new Set(asked))
  expect(found(xcode, /(\S+\.xcprivacy) in Resources \*\/,/g)).toEqual([privacy])
})

it('Xcode compiles every Swift file, and the first screen is one of them', () => {
  const files = readdirSync('ios/App/App').filter(name => name.endsWith('.swift'))
  expect(found(xcode, /(\S+\.swift) in Sources \*\/,/g)).toEqual(files.sort())
  const [screen, ...others] = [
    ...found('ios/App/App/SceneDelegate.swift', /rootViewController = (\w+)\(\)/g),
    ...found('ios/App/App/Base.lproj/Main.storyboard', /customClass="(\w+)" customModule="App"/g),
  ]
  expect(others).toEqual([screen])
  expect(files.map(name => read(`ios/App/App/${name}`)).join()).toContain(`class ${screen}: CAPBridgeViewController`)
})

it('on an iPhone, the filter of messages stands where Capacitor listens', () => {
  const capacitor = 'node_modules/@capacitor/ios/Capacitor/Capacitor/WebViewDelegationHandler.swift'
  const [name] = found(capacitor, /handlerName = "(\w+)"/g)
  expect(found('ios/App/App/BridgeViewController.swift', /(?:forName|name): "(\w+)"/g)).toEqual([name, name])
})

const lists = ['Info.plist', privacy].map(name => `ios/App/App/${name}`)
it.each(['android/app/src/main/AndroidManifest.xml', ...lists])('%s is well-formed', path => {
  const open: string[] = []
  const text = read(path).replace(/<\?.*?\?>|<!--[^]*?-->|<!DOCTYPE[^>]*>/g, '')
  for (const [, close, name, , alone] of text.matchAll(/<(\/?)([\w:-]+)((?:\s+[\w:-]+="[^"<]*")*)\s*(\/?)>/g)) {
    if (close) expect(open.pop()).toBe(name)
    else if (!alone) open.push(name!)
  }
  expect(open).toEqual([])
  expect(text.replace(/<\/?[\w:-]+(\s+[\w:-]+="[^"<]*")*\s*\/?>/g, '')).not.toMatch(/[<>]/)
})
