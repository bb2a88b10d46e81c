module.exports = (api) => {
  const isForBrowser = api.caller((caller) => caller?.platform === 'web');
  if (!isForBrowser) return { presets: ['babel-preset-expo'] };
  // A phone runs animations beside the app and gets their code as texts; a browser would load these for nothing.
  return {
    presets: [['babel-preset-expo', { worklets: false, reanimated: false }]],
    plugins: [['react-native-worklets/plugin', { omitNativeOnlyData: true }]],
  };
};
