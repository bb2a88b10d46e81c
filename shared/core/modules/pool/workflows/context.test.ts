/*
 * Checks that changing to a workspace's language during start-up neither holds up the first texts
 * nor gets lost behind them.
 */
import { runSaga } from 'redux-saga';
import { i18n, i18nReady } from '../../../localisation/i18n';
import { updatePoolLanguageSaga } from './context';

jest.mock('../../../localisation/resources', () => {
  // Takes 20 ms, so that the first texts and the workspace's are still loading when the saga
  // starts.
  const loadSlowly = (cancel: string) => ({
    load: () => new Promise((resolve) => setTimeout(() => resolve({ cancel }), 20)),
  });
  return {
    i18nResources: { 'en-GB': loadSlowly('Cancel'), 'en-US': loadSlowly('Cancel'), 'fr-FR': loadSlowly('Annuler') },
  };
});

test('a workspace that is there before any texts delays none of them, and has its own in the end', async () => {
  const pool = { currentLocation: { poolId: 'pier' }, pools: { pier: { id: 'pier', poolLanguage: 'fr-FR' } } };
  // Started before `i18nReady` is awaited, so both loads overlap.
  const change = runSaga({ getState: () => ({ pool }) }, updatePoolLanguageSaga).toPromise();
  await i18nReady;
  expect(i18n.t('cancel')).toBe('Cancel');
  await change;
  expect(i18n.t('cancel')).toBe('Annuler');
});
