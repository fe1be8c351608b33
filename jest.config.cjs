const compiled = 'react-native|@react-native|@react-navigation|@shopify|react-native-.*'

module.exports = {
  preset: '@react-native/jest-preset',
  haste: {defaultPlatform: 'android', platforms: ['android', 'native']},
  testMatch: ['<rootDir>/src/**/*.test.{ts,tsx}', '<rootDir>/tests/*.test.{ts,tsx}'],
  modulePathIgnorePatterns: ['<rootDir>/dist/'],
  moduleNameMapper: {
    '^react-native-nitro-modules$': '<rootDir>/tests/phone/nitro.cjs',
    '^react-native-blob-util$': '<rootDir>/tests/phone/blobUtil.cjs',
  },
  transformIgnorePatterns: [`node_modules/(?!(${compiled})/)`],
}
