const compiled = 'react-native|@react-native|@react-navigation|react-native-.*'

// Dates are drawn as users in China see them, wherever a test runs.
process.env.TZ = 'Asia/Shanghai'

module.exports = {
  // On a machine that has never run them, a file's first test waits for React Native to be compiled.
  testTimeout: 60_000,
  preset: '@react-native/jest-preset',
  haste: {defaultPlatform: 'android', platforms: ['android', 'native']},
  testMatch: ['<rootDir>/{src,trial,tests}/**/*.test.{ts,tsx}'],
  modulePathIgnorePatterns: ['<rootDir>/dist/'],
  setupFiles: ['<rootDir>/tests/phone/network.cjs'],
  moduleNameMapper: {
    '^react-native-nitro-modules$': '<rootDir>/tests/phone/nitro.cjs',
    '^react-native-blob-util$': '<rootDir>/tests/phone/blobUtil.cjs',
    '^@react-native-clipboard/clipboard$': '<rootDir>/tests/phone/clipboard.cjs',
    '^react-native-webview$': '<rootDir>/tests/phone/webView.cjs',
  },
  transformIgnorePatterns: [`node_modules/(?!(${compiled})/)`],
}
