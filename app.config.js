/** People get invitations and sign-ins as addresses of the back end. Its other pages stay in the browser. */
const placesInApp = [{ path: '/auth' }, { pathPrefix: '/invites/' }];

/** Android opens the app for such an address if the back end vouches for the app, which takes an encrypted one. */
module.exports = ({ config }) => {
  const { protocol, hostname: host } = new URL(process.env.EXPO_PUBLIC_BACK_END || 'http://localhost');
  if (protocol !== 'https:') return config;
  const links = {
    action: 'VIEW',
    category: ['BROWSABLE', 'DEFAULT'],
    autoVerify: true,
    data: placesInApp.map((place) => ({ scheme: 'https', host, ...place })),
  };
  return { ...config, android: { ...config.android, intentFilters: [links] } };
};
