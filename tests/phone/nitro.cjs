// The device's store answers from memory in Jest, but asks for its native side as soon as it's loaded.
module.exports = {NitroModules: {createHybridObject: () => ({})}}
