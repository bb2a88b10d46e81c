import type { Message } from 'shared/core/domain/message';
import type { ColumnDefinition } from 'shared/core/domain/schema';
import { makeColumn, makeFolderSchema, makeSection } from 'shared/core/domain/schema/testSchema';
import { makeFileMessage, makeMessage } from 'shared/core/modules/message/testMessages';
import {
  doAllMessageAttachmentTypesMatchDirectory,
  doesSchemaMatchMessageAttachmentTypes,
  getAllMessagesAttachmentTypes,
} from './compatibility';

const columns: Record<string, ColumnDefinition> = {
  photos: { type: 'attachment', mode: 'gallery' },
  files: { type: 'attachment', mode: 'list' },
  notes: { type: 'longText' },
  title: { type: 'shortText' },
};
/** With its columns in a section, as people have them. */
const makeSchema = (keys: string) =>
  makeFolderSchema([
    makeSection(
      'all',
      keys.split(' ').map((key) => makeColumn(key, columns[key])),
    ),
  ]);

const text = makeMessage();
const photo = makeFileMessage('image');
const film = makeFileMessage('video');
const plan = makeFileMessage('document');
const voice = makeFileMessage('audio');
const { attachment } = voice;
const writtenVoice = makeFileMessage('audio', {
  attachment: attachment && { ...attachment, transcription: [{ type: 'text', content: 'Wet' }] },
});

test.each<[string, Message[], schemas: Record<string, boolean>, directory: boolean]>([
  ['nothing that is loaded', [], { title: true }, true],
  ['photos', [photo, photo], { photos: true, files: true, notes: false, title: false }, true],
  ['a text', [text], { photos: false, files: false, notes: true }, false],
  [
    'a photo and a text',
    [photo, text],
    { photos: false, notes: false, 'photos notes': true, 'files notes': true },
    false,
  ],
  ['a film and a plan', [film, plan], { photos: false, files: true }, true],
  ['a voice', [voice], { notes: false, files: true }, false],
  ['a voice that is written down', [writtenVoice], { notes: true, files: true, photos: false }, false],
  ['both voices', [writtenVoice, voice], { notes: false, files: true }, false],
])('%s can be filed where there is a place for everything', (_, messages, schemas, directory) => {
  const kinds = getAllMessagesAttachmentTypes(messages);
  const matches = Object.keys(schemas).map((keys) => [
    keys,
    doesSchemaMatchMessageAttachmentTypes(makeSchema(keys), kinds),
  ]);
  expect(Object.fromEntries(matches)).toEqual(schemas);
  expect(doAllMessageAttachmentTypesMatchDirectory(kinds)).toBe(directory);
});
