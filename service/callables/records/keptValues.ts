/*
 * Writes values that a record could not take into the room's conversation, as a single log message
 * with one line per field. Each value is turned into words by the value writer, using the column
 * where there still is one, then set into a sentence in the language of the pool. The record
 * itself is only read.
 */
import type { RawProperty, Stored } from 'shared/core/backend/raw';
import { type Language, readLanguage } from '../../language';
import { isEmpty, type ModularRecord } from '../../projections/records';
import { createValueWriter } from '../../reports/valueWriter';
import type { CallContext } from '../types';
import type { OpenRecord } from './access';
import { addLogs } from './logs';

type Found = { field: string; record: string; person: string; value: string; isDeleted?: boolean };

/**
 * Keyed by `Language`, so a new language does not compile until it has its sentences here and in
 * the list below.
 */
const TEXTS: Record<Language, (found: Found) => string> = {
  en: ({ field, record, person, value, isDeleted }) =>
    `"${field}" in "${record}" was ${isDeleted ? 'deleted' : 'closed'} before this entry by ${person} arrived: ${value}`,
  fr: ({ field, record, person, value, isDeleted }) =>
    `« ${field} » dans « ${record} » était ${isDeleted ? 'supprimé' : 'fermé'} avant l'arrivée de cette saisie de ${person} : ${value}`,
  it: ({ field, record, person, value, isDeleted }) =>
    `"${field}" in "${record}" era ${isDeleted ? 'eliminato' : 'chiuso'} prima che arrivasse questo dato di ${person}: ${value}`,
  de: ({ field, record, person, value, isDeleted }) =>
    `„${field}“ in „${record}“ war ${isDeleted ? 'gelöscht' : 'geschlossen'}, bevor dieser Eintrag von ${person} ankam: ${value}`,
  es: ({ field, record, person, value, isDeleted }) =>
    `"${field}" en "${record}" estaba ${isDeleted ? 'eliminado' : 'cerrado'} antes de que llegara este dato de ${person}: ${value}`,
};

/** What the choice was called is gone with it. */
const LOST_CHOICES: Record<Language, (found: Found) => string> = {
  en: ({ field, record, person }) =>
    `What ${person} chose for "${field}" in "${record}" was taken off the list before it arrived`,
  fr: ({ field, record, person }) =>
    `Le choix de ${person} pour « ${field} » dans « ${record} » avait été retiré de la liste avant son arrivée`,
  it: ({ field, record, person }) =>
    `La scelta di ${person} per "${field}" in "${record}" era stata tolta dall'elenco prima che arrivasse`,
  de: ({ field, record, person }) =>
    `Die Auswahl von ${person} für „${field}“ in „${record}“ war schon von der Liste genommen, als sie ankam`,
  es: ({ field, record, person }) =>
    `La opción elegida por ${person} para "${field}" en "${record}" se había quitado de la lista antes de que llegara`,
};

/**
 * A record without a title gives an empty string, which can be compared with a wanted name or put
 * into a sentence as it is.
 */
export const titleOf = ({ properties }: Pick<ModularRecord, 'properties'>): string =>
  String(properties.title?.value ?? '');

/** A room's own record has no id: nothing leads to it but the room. */
type Kept = Pick<OpenRecord, 'record' | 'places' | 'isDeleted'> & { readonly id?: string };

/**
 * What somebody wrote without network may find its section locked, or its field gone. The record stays as it was
 * vouched for, and the conversation keeps the words: whoever wrote them can't do it again.
 */
export function tellKeptValues(
  context: CallContext,
  { id, record, places, isDeleted = false }: Kept,
  values: Readonly<Record<string, Stored<RawProperty>>>,
): void {
  // Callers may pass whatever was left over; with nothing left, no empty message appears.
  if (Object.keys(values).length === 0) return;
  const { documents, user } = context;
  const writer = createValueWriter(documents, record.poolId);
  // The pool decides the language, since everybody in the room reads the same line.
  const language = readLanguage(documents.collection('pools').get(record.poolId)?.fields.language);
  const lines = Object.entries(values).map(([key, property]) => {
    // Undefined once the field was taken off the form. The line is written nevertheless, with "…"
    // for the field's name.
    const column = places.get(key)?.column;
    const value = writer.write(property, column?.definition);
    // The writer finds no words for a choice that is off the list. A selection that was cleared on
    // purpose is empty as well, and must not be taken for a lost one.
    const isLostChoice = column && property.columnType === 'select' && !isEmpty(property) && !value;
    const write = isLostChoice ? LOST_CHOICES[language] : TEXTS[language];
    // Says "deleted" if the record is gone, the field is gone, or the field now has another type:
    // a text sent for what has become a number has no place left. Otherwise the section was
    // closed.
    return write({
      field: column?.name ?? '…',
      record: titleOf(record),
      person: writer.nameOf(user.userId),
      value: value || '–',
      isDeleted: isDeleted || column?.definition.type !== property.columnType,
    });
  });
  // Without an id the message is sent all the same, just with no source.
  const source = id === undefined ? undefined : ({ type: 'modularFolder', id, schemaId: record.schemaId } as const);
  const event = {
    type: 'workflowMessage',
    text: lines.join('\n'),
    source,
    relatedRessourceDeleted: isDeleted,
  } as const;
  // The room is read from the record, so this works for a deleted record that could still be
  // opened.
  addLogs(context, record.roomId, [event]);
}
