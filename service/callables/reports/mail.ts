/*
 * Sends the two mails that reports can end in: one with a link to the finished file, one saying
 * that it could not be made. Both take their words from the same table, in the language of the
 * pool, and pass the mail to outside.send. mailReports calls one or the other in the transaction
 * that also deletes the unsent job.
 */
import { type Language, readLanguage } from '../../language';
import type { CallContext } from '../types';

type Texts = { text: string; failedSubject: string; failedText: string };

/**
 * Keyed by Language, so a language added to that type doesn't compile until its texts are here.
 */
const TEXTS: Record<Language, Texts> = {
  en: {
    text: 'Hello,\n\nhere is what was to be sent to you from Zelfor.',
    failedSubject: 'Your reports could not be made',
    failedText: 'Hello,\n\nsomething went wrong while your reports were made. Please ask for them again in Zelfor.',
  },
  fr: {
    text: 'Bonjour,\n\nvoici ce qui devait vous être envoyé depuis Zelfor.',
    failedSubject: "Vos rapports n'ont pas pu être créés",
    failedText: 'Bonjour,\n\nla création de vos rapports a échoué. Redemandez-les dans Zelfor.',
  },
  it: {
    text: 'Buongiorno,\n\necco quello che doveva esserle inviato da Zelfor.',
    failedSubject: 'Non è stato possibile creare i rapporti',
    failedText: 'Buongiorno,\n\nla creazione dei rapporti non è riuscita. Li richieda di nuovo in Zelfor.',
  },
  de: {
    text: 'Guten Tag,\n\nhier ist, was Ihnen aus Zelfor geschickt werden sollte.',
    failedSubject: 'Ihre Berichte konnten nicht erstellt werden',
    failedText:
      'Guten Tag,\n\nbeim Erstellen Ihrer Berichte ging etwas schief. Bitte fordern Sie sie in Zelfor neu an.',
  },
  es: {
    text: 'Hola:\n\naquí tiene lo que se le envía desde Zelfor.',
    failedSubject: 'No se han podido crear sus informes',
    failedText: 'Hola:\n\nalgo ha fallado al crear sus informes. Vuelva a pedirlos en Zelfor.',
  },
};

/**
 * The recipient is just an address with no user behind it, so poolId is there to settle the
 * language.
 */
type Mailing = Pick<CallContext, 'documents' | 'outside'> & { poolId: string; to: string };

/**
 * When the pool is gone, readLanguage gets undefined and has to settle on a language itself.
 */
const textsFor = ({ documents, poolId }: Pick<Mailing, 'documents' | 'poolId'>): Texts =>
  TEXTS[readLanguage(documents.collection('pools').get(poolId)?.fields.language)];

/**
 * The file is not attached: its name becomes the subject and its download address the link.
 */
export const mailFile = (mailing: Mailing, { filename, downloadUrl }: { filename: string; downloadUrl: string }) =>
  mailing.outside.send({
    kind: 'mail',
    to: mailing.to,
    subject: filename,
    text: textsFor(mailing).text,
    link: downloadUrl,
  });

/** Whoever waits for a mail is to know that the other one won't come. */
export function mailFailure(mailing: Mailing): void {
  const { failedSubject: subject, failedText: text } = textsFor(mailing);
  mailing.outside.send({ kind: 'mail', to: mailing.to, subject, text });
}
