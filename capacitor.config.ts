/** How Capacitor's command line makes the phone's apps of the built pages: `npm run phone`. */

/** Pages from a computer in the same network, for trying them on a phone. */
const { PHONE_PAGES: url } = process.env

export default {
  appId: 'com.tavrin.app',
  appName: 'Tavrin',
  webDir: 'dist/phone',
  // without an account of the operator WeChat's plug-in does nothing, and the one for push ends the app on Android
  includePlugins: [
    '@aparajita/capacitor-secure-storage',
    '@capacitor-community/media',
    '@capacitor/app',
    '@capacitor/clipboard',
    '@capacitor/file-viewer',
    '@capacitor/filesystem',
    '@capacitor/geolocation',
    '@capacitor/inappbrowser',
    '@capacitor/network',
    '@capacitor/preferences',
    '@capacitor/share',
    '@capgo/capacitor-wifi',
  ],
  server: { errorPath: 'outdated.html', ...(url && { url, cleartext: true }) },
  // older ones can't read the scripts; whether it knows the styles the page asks by itself: `scripts/phone.mjs`
  android: { minWebViewVersion: 102 },
  // the pages reach below the phone's own bars, and are light
  plugins: { SystemBars: { insetsHandling: 'native', initialViewportFitValueHint: 'cover', style: 'LIGHT' } },
}
