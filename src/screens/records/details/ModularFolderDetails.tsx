/*
 * Shows one record as a scrolling page of editors and sends on what they write.
 * ModularFolderDetails turns the record's status into a verdict, and Content is mounted only when
 * the record and its schema are there; it joins properties, writers and attachments in
 * useModularDetails. Each change that comes through updateRecord is also noted in answers held by
 * the outer component. They therefore outlive Content, and LostAnswers gets them when the record
 * disappears.
 */
import { useIsFocused } from '@react-navigation/native';
import { memo, useCallback, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { KeyboardAwareScrollView } from 'shared/components/keyboardAwareScrollView';
import { MapButtonContainer } from 'shared/components/map/mapButton';
import { DoesNotExist, getModularFolderVerdict, useModularFolderStatus } from 'shared/components/modular/availability';
import {
  ModularDisplayExtendedRequirementsProvider,
  ModularDisplayRequirementsProvider,
  type ModularRecordChange,
  SectionSpacer,
  useDefaultModularColumnContext,
  useModularDetails,
} from 'shared/components/modular/details';
import { PromotionCard } from 'shared/components/modular/promotionCard';
import { NetworkBanner } from 'shared/components/networkBanner';
import type { ModularRecordProperties, ModularRecordProperty } from 'shared/core/domain/record';
import type { SchemaSection } from 'shared/core/domain/schema';
import type { ModernFile } from 'shared/core/files/modernFile';
import {
  ModularFolderSelectors,
  type ModularFolderSlice,
  OfflineModularFolderActions,
  useModularFolderUpdate,
} from 'shared/core/modules/modularFolder';
import {
  selectSchemaHasGeolocationColumn,
  selectSchemaLockLookup,
  selectSchemaName,
  selectSchemaOrderedColumns,
  selectSchemaRootSection,
} from 'shared/core/modules/schema';
import { useTrackPage } from 'shared/core/modules/tracking';
import { Preloader, Spacing } from 'shared/uiKit';
import { AutoSaveInfoText, NavigateToModularFolderHistory } from '../pieces';
import { LostAnswers, useWrittenAnswers } from './LostAnswers';
import { ModularFolderDetailsFooter } from './ModularFolderDetailsFooter';
import { useModularDetailsAttachmentContext } from './useModularDetailsAttachmentContext';

type ModularFolderDetailsProps = {
  roomId: string;
  schemaId: string;
  /** May be the one that the phone gave. */
  modularFolderId: string;
  /** Where editors open their panels. */
  portalHostname?: string;
};

/**
 * One shared object, so that a record without properties hands over the same value on each render
 * and not a fresh {} that looks like a change.
 */
const noProperties: ModularRecordProperties = {};

type NoteAnswer = (change: ModularRecordChange) => void;

/** What the editors write leaves with the network, and shows at once. */
function useWriters(modularFolderId: string, noteAnswer: NoteAnswer) {
  const dispatch = useDispatch();
  // The store itself and not a selector: updateRecord must know whether the record exists at the
  // moment of the call, and a value from the last render could be out of date by then.
  const { getState } = useStore<ModularFolderSlice>();
  const update = useModularFolderUpdate(modularFolderId);
  const updateRecord = useCallback(
    (change: ModularRecordChange) => {
      const { column, value } = change;
      // Noted before the check below, so that a value handed over after the record has gone still
      // reaches LostAnswers.
      noteAnswer(change);
      // A field that disappears with its record still hands over what was being written.
      if (!ModularFolderSelectors.selectModularFolderExists(modularFolderId)(getState())) return;
      // A write is a list of pairs, here just one: a column with key k, type t and value v gives
      // [[k, { columnType: t, value: v }]].
      update([[column.key, { columnType: column.type, value } as ModularRecordProperty]]);
    },
    [noteAnswer, modularFolderId, getState, update],
  );
  /** The back end puts into the conversation what has no place in the record any more. */
  const keepLostValue = useCallback(
    ({ column, value }: ModularRecordChange) =>
      update([[column.key, { columnType: column.type, value } as ModularRecordProperty]]),
    [update],
  );
  const updateRecordSignature = useCallback(
    (columnKey: string, file?: ModernFile) => {
      // A new file goes through an action of its own that takes the file along; no file means that
      // the signature is removed, which is an ordinary update to undefined. Neither way calls
      // noteAnswer, so a signature written here isn't among the kept answers.
      if (file) dispatch(OfflineModularFolderActions.addSignature({ id: modularFolderId, columnKey, file }));
      else update([[columnKey, { columnType: 'signature', value: undefined }]]);
    },
    [dispatch, modularFolderId, update],
  );
  // Unlike updateRecord, keepLostValue neither notes the answer nor asks whether the record
  // exists, as that check would drop the very values it is there to send.
  return { updateRecord, keepLostValue, updateRecordSignature };
}

/**
 * Unmounted together with its editors when the record goes, so nothing that must survive the
 * record may be kept in state here.
 */
function Content({
  roomId,
  schemaId,
  modularFolderId,
  portalHostname,
  rootSection,
  noteAnswer,
}: ModularFolderDetailsProps & { rootSection: SchemaSection; noteAnswer: NoteAnswer }) {
  useTrackPage('ModularFolderDetails', { identifier: modularFolderId });
  const lockLookup = useSelector(selectSchemaLockLookup(schemaId));
  const columns = useSelector(selectSchemaOrderedColumns(schemaId));
  const schemaName = useSelector(selectSchemaName(schemaId));
  const properties = useSelector(ModularFolderSelectors.selectModularFolderProperties(modularFolderId));
  const hasMap = useSelector(selectSchemaHasGeolocationColumn(schemaId));
  const mapContext = useMemo(
    () => ({ location: 'ModularFolderDetails', roomId, schemaId, folderId: modularFolderId }) as const,
    [roomId, schemaId, modularFolderId],
  );
  const editorContext = useMemo(() => ({ portalHostname, roomId }), [portalHostname, roomId]);
  const attachments = useModularDetailsAttachmentContext(roomId, schemaId, modularFolderId);
  // The scroll view's props and the elements come from the same call and belong together.
  // offsetIndices has to match the children in front of modularDetailsElements: the View around
  // topElement makes 1, the map of a schema with a geolocation column makes 2. Another child
  // placed above the sections has to raise the count.
  const { ModularDetailsContextProvider, modularDetailsElements, scrollViewProps, topElement } = useModularDetails({
    id: modularFolderId,
    rootSection,
    testId: 'ide2e-modularFolder',
    recordProperties: properties ?? noProperties,
    ...useWriters(modularFolderId, noteAnswer),
    editorContext,
    columnsContext: useDefaultModularColumnContext(lockLookup, columns, schemaName),
    attachmentContext: attachments.attachmentContext,
    // So many children the scroll view has in front of the sections.
    offsetIndices: hasMap ? 2 : 1,
  });
  return (
    <View style={styles.fill}>
      <ModularDetailsContextProvider>
        <KeyboardAwareScrollView {...scrollViewProps}>
          <View>{topElement}</View>
          {hasMap && (
            <View style={styles.map}>
              <MapButtonContainer type="modularFoldersDetails" context={mapContext} />
            </View>
          )}
          {modularDetailsElements}
          <SectionSpacer />
          <AutoSaveInfoText />
          <NavigateToModularFolderHistory roomId={roomId} schemaId={schemaId} modularFolderId={modularFolderId} />
          <PromotionCard
            variant="reports"
            source="modular_folder_details"
            withBorderRadius
            containerStyle={styles.promotion}
          />
        </KeyboardAwareScrollView>
      </ModularDetailsContextProvider>
      <ModularFolderDetailsFooter schemaId={schemaId} modularFolderId={modularFolderId} />
      {attachments.renderAttachImageToFolderModal}
      {attachments.renderAttachDocumentToFolderModal}
    </View>
  );
}

/** One record: an editor for each column of its schema. */
export const ModularFolderDetails = memo(function ModularFolderDetails(props: ModularFolderDetailsProps) {
  const { roomId, schemaId, modularFolderId } = props;
  const verdict = getModularFolderVerdict(useModularFolderStatus(roomId, schemaId, modularFolderId));
  const rootSection = useSelector(selectSchemaRootSection(schemaId));
  const { answers, noteAnswer } = useWrittenAnswers();
  // The last of the hooks: all of them have to stand above the returns below, since React needs
  // the same hooks on each render whatever the verdict.
  const isFocused = useIsFocused();
  if (verdict === 'doesNotExist') {
    // Who has deleted the record is on their way out, and knows.
    if (!isFocused) return null;
    return (
      <>
        {/* Without network it may just not have come yet. */}
        <NetworkBanner />
        <DoesNotExist>
          <LostAnswers answers={answers} />
        </DoesNotExist>
      </>
    );
  }
  // The record can be ready before its schema is. Without a root section there is nothing to lay
  // the editors out by, so that counts as loading too, and Content can rely on getting one.
  if (verdict === 'loading' || !rootSection) {
    return (
      <>
        <NetworkBanner />
        <Preloader absoluteFill transparent />
      </>
    );
  }
  // Content calls useModularDetails in its own body, and a hook can read only those contexts that
  // are provided above its component.
  return (
    <ModularDisplayRequirementsProvider>
      <ModularDisplayExtendedRequirementsProvider recordType="modularFolder">
        <Content {...props} rootSection={rootSection} noteAnswer={noteAnswer} />
      </ModularDisplayExtendedRequirementsProvider>
    </ModularDisplayRequirementsProvider>
  );
});

const styles = StyleSheet.create({
  fill: { flex: 1 },
  map: { padding: Spacing.S16 },
  promotion: { margin: Spacing.S16 },
});
