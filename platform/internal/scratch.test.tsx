/**
 * Requires each module in a fresh registry, so that none relies on what another test has loaded.
 */
const names = ['alerts','analytics','applicationShell','backgroundJob','device','documents','environment','featureFlags','files','haptics','identity','images','links','monitoring','network','permissions','push','sharing','storage','supportChat'];
test.each(names)('%s loads', (name) => { jest.isolateModules(() => { require('../' + name); }); });
