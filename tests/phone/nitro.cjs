// The device's store has no native side in Jest. It throws, as one that is broken would.
module.exports = {NitroModules: {createHybridObject: () => ({})}}
