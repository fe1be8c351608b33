module.exports = {__esModule: true, default: {setString: () => undefined}}
