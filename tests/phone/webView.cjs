// Web pages, which Jest doesn't draw.
module.exports = {WebView: () => null}
