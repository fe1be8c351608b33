const {getDefaultConfig, mergeConfig} = require('@react-native/metro-config')

// In the browser react-native-web stands in for React Native, and packages give their browser files.
const browser = {
  'react-native': 'react-native-web',
  'react-native/asset-registry': 'react-native-web/asset-registry',
}

module.exports = mergeConfig(getDefaultConfig(__dirname), {
  resolver: {
    platforms: ['android', 'web'],
    blockList: [new RegExp(`^${__dirname}/(dist|test-results)/`)],
    resolveRequest: (context, name, platform) =>
      platform === 'web'
        ? context.resolveRequest(
            {...context, preferNativePlatform: false, mainFields: ['browser', 'module', 'main']},
            browser[name] ?? name,
            platform,
          )
        : context.resolveRequest(context, name, platform),
  },
  transformer: {
    // A sub-app is evaluated only when the host launches one of its components.
    getTransformOptions: async () => ({transform: {experimentalImportSupport: true, inlineRequires: true}}),
  },
  watcher: {healthCheck: {enabled: false}},
})
