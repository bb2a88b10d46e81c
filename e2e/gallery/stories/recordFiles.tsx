/*
 * Renders a handover report with photos, documents, a signature and nested sections that can be
 * locked, in several starting states. The record lives in useRecord; the callbacks built in
 * Handover turn signatures, picked files and deletions into new properties, which flow back into
 * TestForm. Fixture files are made once while the module loads, and stories combine them with lock
 * values by spreading one record over another.
 */
import { useCallback, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { makeFormStore, makeMember, TestForm, useRecord } from 'shared/components/modular/details/testForm';
import type { Attachment } from 'shared/core/domain/attachment';
import type { ModularRecordProperties } from 'shared/core/domain/record';
import type { UserPoolRole } from 'shared/core/domain/roles';
import type { SchemaColumn, SchemaSection } from 'shared/core/domain/schema';
import { makeColumn, makeSection } from 'shared/core/domain/schema/testSchema';
import type { ModernFile } from 'shared/core/files';
import { filePicker } from 'shared/core/files';
import { setMomentLocale } from 'shared/core/localisation/dateLocale';
import { createAttachmentFromModernFile } from 'shared/core/modules/modularFolder';

const createdAt = new Date('2027-01-05T09:30:00Z');
/**
 * Module-wide counter behind the file ids. Deleting goes by id, so two files with the same name
 * must still differ in it.
 */
let count = 0;
/**
 * Fills in part of the type, hence the cast. With the answers below, photos get file-1 to file-7
 * and files get file-8 to file-11; site-3.jpg occurs as file-3 and again as file-9.
 */
const makeFile = (type: 'image' | 'video' | 'audio' | 'document', filename: string): Attachment => {
  count += 1;
  const downloadUrl = `${location.origin}/storage/${filename}`;
  return {
    id: `file-${count}`,
    type,
    original: { filename, downloadUrl },
    createdAt,
    senderUserId: 'bob',
  } as Attachment;
};

/**
 * Name and colour come after the spread so that they win over whatever makeSection sets.
 */
const nested = (key: string, name: string, elements: Parameters<typeof makeSection>[1]): SchemaSection => ({
  ...makeSection(key, elements),
  name,
  color: '#3A83F7',
});
const checkbox = (key: string, name: string, isLockingSection = false) =>
  makeColumn(key, { type: 'checkbox', mode: 'completion', isLockingSection }, { name });

/**
 * Three levels, each with a locking checkbox of its own: closed at the root, accepted in the
 * section below it, and detailsClosed in the innermost one. This lets a story lock an outer
 * section, an inner one or several at once.
 */
const handover = makeSection('root', [
  makeColumn('title', { type: 'shortText' }, { name: 'Title' }),
  checkbox('closed', 'Whole report closed', true),
  checkbox('clean', 'Site is clean'),
  makeColumn('createdAt', { type: 'automatedCreatedAt', displayTime: true }, { name: 'Created' }),
  makeColumn('createdBy', { type: 'automatedCreatedBy' }, { name: 'Created by' }),
  nested('acceptance', 'Acceptance', [
    checkbox('accepted', 'Accepted', true),
    makeColumn('customer', { type: 'signature' }, { name: 'Signature of the customer' }),
    makeColumn('photos', { type: 'attachment', mode: 'gallery' }, { name: 'Photos' }),
    makeColumn('files', { type: 'attachment', mode: 'list' }, { name: 'Documents' }),
    nested('details', 'Details', [
      checkbox('detailsClosed', 'Details closed', true),
      checkbox('keys', 'Keys returned'),
    ]),
  ]),
]);

const answers: ModularRecordProperties = {
  title: { columnType: 'shortText', value: 'House 12' },
  createdAt: { columnType: 'date', value: createdAt },
  createdBy: { columnType: 'user', value: ['ada'] },
  photos: {
    columnType: 'attachment',
    value: [1, 2, 3, 4, 5, 6, 7].map((seed) => makeFile('image', `site-${seed}.jpg`)),
  },
  files: {
    columnType: 'attachment',
    value: [
      makeFile('document', 'plan of the ground floor.pdf'),
      makeFile('image', 'site-3.jpg'),
      makeFile('video', 'tour.mp4'),
      makeFile('audio', 'remark.m4a'),
    ],
  },
};
/**
 * Keys must be those of locking checkboxes in the schema. lockedBy('accepted') gives one checked
 * box, signed by bob at the fixed date.
 */
const lockedBy = (...keys: string[]): ModularRecordProperties =>
  Object.fromEntries(
    keys.map((key) => [key, { columnType: 'checkbox', value: true, updatedAt: createdAt, updatedBy: 'bob' }]),
  );

/**
 * The ids ada and bob are the ones used by createdBy, senderUserId and updatedBy in the fixtures,
 * so the form can look them up here.
 */
const store = makeFormStore({ ada: makeMember('Ada Lovelace', 'owner'), bob: makeMember('Bob Singh') });

type HandoverProps = { initial?: ModularRecordProperties; userRole?: UserPoolRole; isLoading?: boolean };

function Handover({ initial, userRole = 'owner', isLoading = false }: HandoverProps) {
  const { language } = useTranslation().i18n;
  // Set while rendering, before TestForm renders below, so dates in the first output already use
  // the language.
  setMomentLocale(language);
  const { recordProperties, updateRecord, setProperties } = useRecord(initial);
  const [opened, setOpened] = useState<number>();
  // Called without a file, it keeps the key and sets its value to undefined, which clears the
  // signature.
  const updateRecordSignature = useCallback(
    (key: string, file?: ModernFile) => {
      const value = file && createAttachmentFromModernFile('signature', 'ada', file);
      setProperties((before) => ({ ...before, [key]: { columnType: 'signature', value } }));
    },
    [setProperties],
  );
  // Memoised so that the context keeps its identity while the record changes; it is rebuilt when
  // isLoading or setProperties changes.
  const attachmentContext = useMemo(() => {
    // Shared by picking and deleting. The edit runs on the newest files inside the updater, not on
    // those of the render that created the callback.
    const change = ({ key }: SchemaColumn, edit: (files: readonly Attachment[]) => Attachment[]) =>
      setProperties((before) => {
        // A column without a record entry, as in the empty story, starts from an empty list.
        const value = edit((before[key]?.value as Attachment[] | undefined) ?? []);
        return { ...before, [key]: { columnType: 'attachment', value } };
      });
    const pick = async (column: SchemaColumn) => {
      // No result from the picker is treated as no files, so the list keeps its contents.
      const picked = (await filePicker.pickDocuments()) ?? [];
      // Merged after the picker has closed: a file deleted while it was open stays deleted, and
      // the new ones go to the end.
      change(column, (files) => [
        ...files,
        ...picked.map((file) => createAttachmentFromModernFile(file.path, 'ada', file)),
      ]);
    };
    return {
      onPickDocuments: (column: SchemaColumn) => () => void pick(column),
      // Dropping does nothing here, but the context still has to supply a handler for each column.
      onDrop: () => () => {},
      onDropFiles: () => () => {},
      // Instead of opening a carousel, the index is kept and shows up in the data-opened
      // attribute. Index 0 is written too; before the first opening the attribute is absent.
      openCarousel: (_: SchemaColumn, index: number) => setOpened(index),
      isLoadingColumn: () => isLoading,
      onDelete: (column: SchemaColumn, { id }: Attachment) =>
        change(column, (files) => files.filter((file) => file.id !== id)),
      folderTitle: 'House 12',
      roomTitle: 'Site',
    };
  }, [isLoading, setProperties]);
  // With display: contents the wrapper has no box, so it carries the attribute without changing
  // the layout of the form.
  return (
    <div style={{ display: 'contents' }} data-opened={opened}>
      <TestForm
        store={store}
        userRole={userRole}
        rootSection={handover}
        recordProperties={recordProperties}
        updateRecord={updateRecord}
        updateRecordSignature={updateRecordSignature}
        attachmentContext={attachmentContext}
      />
    </div>
  );
}

export const stories = {
  empty: () => <Handover />,
  filled: () => <Handover initial={answers} />,
  loading: () => <Handover initial={answers} isLoading />,
  // The lock is spread last and adds its key to the answers, leaving the other values as they are.
  locked: () => <Handover initial={{ ...answers, ...lockedBy('accepted') }} />,
  'locked-empty': () => <Handover initial={lockedBy('accepted')} />,
  'locked-twice': () => <Handover initial={{ ...answers, ...lockedBy('closed', 'accepted', 'detailsClosed') }} />,
  'locked-for-standard': () => (
    <Handover userRole="standard" initial={{ ...answers, ...lockedBy('closed', 'accepted') }} />
  ),
};
