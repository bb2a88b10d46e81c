/*
 * Holds the words that people read in mails, text messages and during a password reset, once per
 * language. `textsIn` picks the whole set for a language, and callers take single entries from it.
 * Lifetimes and the minimum password length are written out in the sentences, not derived from the
 * code that enforces them, so a change there means editing all five translations.
 */
import type { Language } from '../language';

type Texts = {
  /**
   * The code has to come first in every language: the test service reads it back as the first six
   * characters of the message, so "123456 is your…" gives "123456".
   */
  sms: (code: string) => string;
  mailSubject: string;
  /**
   * Doesn't contain the link, which the mail carries as a field of its own.
   */
  mailText: string;
  resetTitle: string;
  newPassword: string;
  otherWays: string;
  /**
   * This and the next text are the two answers to whether the other ways in are one's own. A reset
   * without that claim removes the phone number and the provider links for other addresses, which
   * is what the second answer promises.
   */
  ownWays: string;
  foreignWays: string;
  /**
   * For an account whose address was claimed but not yet proved. Claiming the number takes a code
   * sent to it; declining leaves that account to its holder without the address, and makes a new
   * one for the address.
   */
  ownPhone: string;
  foreignPhone: string;
  phoneCode: string;
  next: string;
  /**
   * Names both causes because the refusal, `INVALID_CODE`, doesn't tell them apart.
   */
  wrongCode: string;
  save: string;
  weakPassword: string;
  resetDone: string;
  /**
   * Covers used and old links alike: setting a password deletes the account's reset codes, so a
   * used one is simply not found any more.
   */
  resetExpired: string;
};

/**
 * The `Record` type makes the compiler demand a full set for each language, so a new language or a
 * new entry doesn't build until it is translated everywhere.
 */
const TEXTS: Record<Language, Texts> = {
  en: {
    sms: (code) => `${code} is your Zelfor code. It works for 10 minutes.`,
    mailSubject: 'Choose your Zelfor password',
    mailText: 'Hello,\n\nopen this link within the hour to choose a password. Not you? Then just ignore this mail.',
    resetTitle: 'Choose a password',
    newPassword: 'New password',
    otherWays: 'This account can also be opened with',
    ownWays: "That's me",
    foreignWays: "That's not me: only my address may open it",
    ownPhone: "That's my number: send a code to it",
    foreignPhone: "That's not my number: I want an account of my own",
    phoneCode: 'Code from the text message',
    next: 'Continue',
    wrongCode: 'This code is wrong or too old.',
    save: 'Save',
    weakPassword: 'The password must contain at least 6 characters.',
    resetDone: 'Your password is set. Go back to the app and sign in.',
    resetExpired: 'This link was used or is too old. Ask for a new mail in the app.',
  },
  fr: {
    // French addresses the reader as "vous", while Italian, German and Spanish use the familiar
    // form. It also puts a space before question marks and colons.
    sms: (code) => `${code} est votre code Zelfor. Il est valable 10 minutes.`,
    mailSubject: 'Choisissez votre mot de passe Zelfor',
    mailText:
      "Bonjour,\n\nouvrez ce lien dans l'heure pour choisir un mot de passe. Ce n'était pas vous ? Ignorez simplement cet e-mail.",
    resetTitle: 'Choisissez un mot de passe',
    newPassword: 'Nouveau mot de passe',
    otherWays: 'On peut aussi ouvrir ce compte avec',
    ownWays: "C'est bien moi",
    foreignWays: "Ce n'est pas moi : seule mon adresse doit l'ouvrir",
    ownPhone: "C'est mon numéro : envoyez-y un code",
    foreignPhone: "Ce n'est pas mon numéro : je veux mon propre compte",
    phoneCode: 'Code reçu par SMS',
    next: 'Continuer',
    wrongCode: 'Ce code est faux ou trop ancien.',
    save: 'Enregistrer',
    weakPassword: 'Le mot de passe doit contenir au moins 6 caractères.',
    resetDone: "Votre mot de passe est enregistré. Retournez dans l'application pour vous connecter.",
    resetExpired: "Ce lien a déjà servi ou est trop ancien. Demandez un nouvel e-mail dans l'application.",
  },
  it: {
    // The reader is "tu", but the request to send a code speaks to the service in the plural
    // ("mandate"); German and Spanish do the same.
    sms: (code) => `${code} è il tuo codice Zelfor. Vale 10 minuti.`,
    mailSubject: 'Scegli la tua password Zelfor',
    mailText:
      "Ciao,\n\napri questo link entro un'ora per scegliere una password. Non sei stato tu? Ignora questa e-mail.",
    resetTitle: 'Scegli una password',
    newPassword: 'Nuova password',
    otherWays: 'Questo account si apre anche con',
    ownWays: 'Sono io',
    foreignWays: 'Non sono io: deve aprirlo solo il mio indirizzo',
    ownPhone: 'È il mio numero: mandate lì un codice',
    foreignPhone: 'Non è il mio numero: voglio un account mio',
    phoneCode: 'Codice ricevuto per SMS',
    next: 'Continua',
    wrongCode: 'Questo codice è sbagliato o troppo vecchio.',
    save: 'Salva',
    weakPassword: 'La password deve contenere almeno 6 caratteri.',
    resetDone: "La password è salvata. Torna nell'app e accedi.",
    resetExpired: "Questo link è già stato usato o è troppo vecchio. Chiedi una nuova e-mail nell'app.",
  },
  de: {
    sms: (code) => `${code} ist dein Zelfor-Code. Er gilt 10 Minuten.`,
    mailSubject: 'Wähle dein Zelfor-Passwort',
    mailText:
      'Hallo,\n\nöffne diesen Link innerhalb einer Stunde, um ein Passwort zu wählen. Das warst nicht du? Dann ignoriere diese E-Mail einfach.',
    resetTitle: 'Wähle ein Passwort',
    newPassword: 'Neues Passwort',
    otherWays: 'Dieses Konto lässt sich auch öffnen mit',
    ownWays: 'Das bin ich',
    foreignWays: 'Das bin ich nicht: nur meine Adresse soll es öffnen',
    ownPhone: 'Das ist meine Nummer: schickt einen Code dorthin',
    foreignPhone: 'Das ist nicht meine Nummer: ich möchte ein eigenes Konto',
    phoneCode: 'Code aus der SMS',
    next: 'Weiter',
    wrongCode: 'Dieser Code ist falsch oder zu alt.',
    save: 'Speichern',
    weakPassword: 'Das Passwort muss mindestens 6 Zeichen lang sein.',
    resetDone: 'Dein Passwort ist gespeichert. Geh zurück in die App und melde dich an.',
    resetExpired: 'Dieser Link wurde schon benutzt oder ist zu alt. Fordere in der App eine neue E-Mail an.',
  },
  es: {
    sms: (code) => `${code} es tu código de Zelfor. Vale 10 minutos.`,
    mailSubject: 'Elige tu contraseña de Zelfor',
    mailText:
      'Hola:\n\nabre este enlace durante la próxima hora para elegir una contraseña. ¿No has sido tú? Ignora este correo.',
    resetTitle: 'Elige una contraseña',
    newPassword: 'Nueva contraseña',
    otherWays: 'Esta cuenta también se abre con',
    ownWays: 'Soy yo',
    foreignWays: 'No soy yo: solo debe abrirla mi dirección',
    ownPhone: 'Es mi número: envíen un código',
    foreignPhone: 'No es mi número: quiero una cuenta propia',
    phoneCode: 'Código del SMS',
    next: 'Continuar',
    wrongCode: 'Este código es incorrecto o demasiado antiguo.',
    save: 'Guardar',
    weakPassword: 'La contraseña debe tener al menos 6 caracteres.',
    resetDone: 'Tu contraseña está guardada. Vuelve a la aplicación e inicia sesión.',
    resetExpired: 'Este enlace ya se ha usado o es demasiado antiguo. Pide un correo nuevo en la aplicación.',
  },
};

/**
 * There is no fallback language: a value outside `Language` gives undefined, and `sendMail` would
 * fail on taking the texts apart. Input from outside has to be narrowed first.
 */
export const textsIn = (language: Language): Texts => TEXTS[language];
