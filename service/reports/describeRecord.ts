/*
 * Turns a record and its schema into a report: printable answers, grouped by the form's sections
 * for reading and once more as a flat list for templates. describeRecord looks up the record, its
 * schema and its room, then leaves the form to describeForm, which takes them as arguments and so
 * serves a room's own form too. Both outputs use the same condition check and the same answer
 * function, so a field that the form hides is missing from both.
 */
import type { RawAttachment, RawProperty, Stored } from 'shared/core/backend/raw';
import type { FieldsOf, ReadableDocuments } from '../documents/typedDocuments';
import type { FileStore } from '../files/types';
import { notFound } from '../http/refusal';
import { type Language, readLanguage } from '../language';
import type { Column, SchemaElement, Section } from '../makers';
import { isLock } from '../projections/recordLocks';
import type { Properties } from '../projections/records';
import { createConditionCheck } from './conditions';
import type { Answer, Report, ReportFile, ReportPart } from './types';
import { createValueWriter, toPrintable, type ValueWriter } from './valueWriter';

type Property = Stored<RawProperty>;

const LOCKED: Record<Language, (person: string, at: string) => string> = {
  en: (person, at) => `Locked by ${person}, ${at}`,
  fr: (person, at) => `Verrouillé par ${person}, ${at}`,
  it: (person, at) => `Bloccato da ${person}, ${at}`,
  de: (person, at) => `Gesperrt von ${person}, ${at}`,
  es: (person, at) => `Bloqueado por ${person}, ${at}`,
};

/**
 * Object.values makes a new array, so sorting in place leaves the section itself alone.
 */
const orderedElements = ({ elements }: Section): SchemaElement[] =>
  Object.values(elements).sort((a, b) => a.index - b.index);

/**
 * Brings both kinds to one list: a signature holds a single file, an attachment column several or
 * nothing. Other types give an empty list, by which answer() knows to write a text instead.
 */
function attachmentsOf(property: Property | undefined): readonly Stored<RawAttachment>[] {
  if (property?.columnType === 'attachment') return property.value ?? [];
  return property?.columnType === 'signature' && property.value ? [property.value] : [];
}

type Files = Pick<FileStore, 'findByDownloadUrl' | 'localPath'>;

export function toReportFile(writer: ValueWriter, files: Files, attachment: Stored<RawAttachment>): ReportFile {
  const { type, original } = attachment;
  // Only an image can get a path. `new URL` throws on a malformed address, so canParse comes
  // first; such an image is still named.
  const storagePath =
    type === 'image' && URL.canParse(original.downloadUrl)
      ? files.findByDownloadUrl(new URL(original.downloadUrl))
      : undefined;
  return { name: toPrintable(writer.nameFile(attachment)), path: storagePath && files.localPath(storagePath) };
}

type Form = { rootSection: Section; properties: Properties; room: FieldsOf<'rooms'> | undefined };

/** What is filled into a form, in its own words and order, without what it doesn't ask for. */
export function describeForm(writer: ValueWriter, files: Files, { rootSection, properties, room }: Form) {
  const writeLock = LOCKED[readLanguage(writer.locale)];
  const isShown = createConditionCheck(rootSection)(properties, room);

  /** Who is in the room is no answer that anybody gave. */
  const members = { columnType: 'roomProperty', value: Object.keys(room?.members ?? {}) } as const;

  function answer({ key, name, reportKey, definition }: Column): Answer {
    const isMembers = definition.type === 'roomProperty' && definition.property === 'members';
    const property = isMembers ? members : properties[key];
    const attachments = attachmentsOf(property);
    // With files the text stays empty: `files` already names them, and toCell would write the
    // names a second time.
    return {
      ...(property && attachments.length === 0 ? writer.toCell(property, definition) : { text: '' }),
      label: toPrintable(name),
      reportKey,
      files: attachments.map((attachment) => ({
        ...toReportFile(writer, files, attachment),
        words: toPrintable(writer.writeWords(attachment)),
      })),
    };
  }

  // A section whose condition fails drops out with everything inside it, as neither walk below
  // enters it.
  const elementsIn = (section: Section) => orderedElements(section).filter(({ condition }) => isShown(condition));
  const answersIn = (section: Section): Answer[] =>
    elementsIn(section).flatMap((element) =>
      element.elementType === 'column' ? [answer(element)] : answersIn(element),
    );

  function describe(section: Section): ReportPart[] {
    const elements = elementsIn(section);
    // Entries are false or undefined unless the element is a lock column with a property. The
    // first lock set to true gives the note, and there is none without both a person and a time.
    const locks = elements.map(
      (element) => element.elementType === 'column' && isLock(element) && properties[element.key],
    );
    const { updatedAt, updatedBy } = locks.find((lock) => lock && lock.value === true) || {};
    const note = updatedAt && updatedBy && writeLock(writer.nameOf(updatedBy), writer.writeMoment(updatedAt));

    const parts: ReportPart[] = [];
    // The part being filled. Columns gather in it until an inner section comes, whose parts have
    // to follow it. Column A, section S and column B give the titled part with A, then the parts
    // of S, then an untitled part with B.
    let open = { title: toPrintable(section.name), note, answers: [] as Answer[] };
    const close = () => {
      if (open.answers.length > 0 || open.note) parts.push(open);
      open = { title: '', note: undefined, answers: [] };
    };
    for (const element of elements) {
      if (element.elementType === 'section') {
        close();
        parts.push(...describe(element));
        // The title stands above everything.
      } else if (element.key !== 'title') open.answers.push(answer(element));
    }
    close();
    return parts;
  }

  // The column `title` is left out of the parts alone; `fields` still has it, so a template can
  // place it.
  return { parts: describe(rootSection), fields: answersIn(rootSection) };
}

export function describeRecord(documents: ReadableDocuments, files: Files, id: string): Report {
  const { collection } = documents;
  const record = collection('modularFolders-projection-2n').get(id)?.fields;
  const schema = record && collection('schemas-projection-48').get(record.schemaId)?.fields;
  // A missing record and a missing schema end alike; past this line both are there.
  if (!schema) throw notFound('Record');
  const { poolId, properties, roomId } = record;
  const room = collection('rooms').get(roomId)?.fields;
  return {
    title: toPrintable(String(properties.title?.value || schema.name)),
    subtitle: toPrintable([schema.name, room?.record.properties.title?.value].filter(Boolean).join(' · ')),
    ...describeForm(createValueWriter(documents, poolId), files, { rootSection: schema.rootSection, properties, room }),
  };
}
