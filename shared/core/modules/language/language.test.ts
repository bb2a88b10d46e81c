/*
 * Runs the service against a mocked identity module and compares the languages that reach it with
 * those the app was switched to.
 */
import { i18n, i18nReady } from '../../localisation/i18n';
import { firebaseLanguageService } from '.';

const mockSetLanguage = jest.fn<void, [language: string]>();
jest.mock('platform/device', () => ({ device: { getLanguage: () => 'fr-CA' } }));
jest.mock('platform/identity', () => ({
  identity: { setLanguage: (language: string) => mockSetLanguage(language) },
}));

test("the authentication service follows the app's language", async () => {
  const print = jest.spyOn(console, 'error').mockImplementation();
  await i18nReady;
  await firebaseLanguageService.setupAndSubscribe();
  // Set only after the setup has sent fr-FR, so it-IT is the call that throws, and the two later
  // changes must still arrive.
  mockSetLanguage.mockImplementationOnce(() => {
    throw new Error('not now');
  });
  for (const language of ['it-IT', 'de-AT', 'pt-BR']) await i18n.changeLanguage(language);
  expect(mockSetLanguage.mock.calls.flat()).toEqual(['fr-FR', 'it-IT', 'de-DE', 'en-GB']);
  expect(print).toHaveBeenCalledTimes(1);
});
