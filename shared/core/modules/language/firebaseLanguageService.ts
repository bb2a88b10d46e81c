import { identity } from 'platform/identity';
import { i18n } from '../../localisation/i18n';
import { getFallbackLanguage } from '../../localisation/languages';

/** Keeps the mails and text messages of the authentication service in the app's language. */
export class FirebaseLanguageService {
  async setupAndSubscribe(): Promise<void> {
    this.setLanguage(i18n.language);
    i18n.on('languageChanged', (language) => this.setLanguage(language));
  }

  private setLanguage(language: string): void {
    try {
      identity.setLanguage(getFallbackLanguage(language));
    } catch (error) {
      console.error('Cannot set the language of the authentication service', error);
    }
  }
}

export const firebaseLanguageService = new FirebaseLanguageService();
