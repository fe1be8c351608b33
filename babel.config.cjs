module.exports = {
  presets: ['module:@react-native/babel-preset'],
  overrides: [{exclude: /node_modules/, plugins: [['babel-plugin-react-compiler', {target: '19'}]]}],
}
