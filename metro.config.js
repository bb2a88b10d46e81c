const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The browser tests build pages of their own from the app's parts: they name the module that starts in the app's place.
const { APP_ENTRY } = process.env;
if (APP_ENTRY) {
  config.resolver.resolveRequest = (context, name, platform) =>
    context.resolveRequest(context, name === 'src/entryPoint' ? APP_ENTRY : name, platform);
}

// A module runs when something first needs it: most screens and libraries wait until after the first screen.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

module.exports = config;
