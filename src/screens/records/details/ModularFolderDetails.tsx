import { memo, useCallback, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { KeyboardAwareScrollView } from 'shared/components/keyboardAwareScrollView';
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
import type { ModularRecordProperties, ModularRecordProperty } from 'shared/core/domain/record';
import type { SchemaSection } from 'shared/core/domain/schema';
import type { ModernFile } from 'shared/core/files/modernFile';
import {
  ModularFolderSelectors,
  OfflineModularFolderActions,
  useModularFolderUpdate,
} from 'shared/core/modules/modularFolder';
import {
  selectSchemaLockLookup,
  selectSchemaOrderedColumns,
  selectSchemaRootSection,
} from 'shared/core/modules/schema';
import { useTrackPage } from 'shared/core/modules/tracking';
import { Preloader, Spacing } from 'shared/uiKit';
import { AutoSaveInfoText, NavigateToModularFolderHistory } from '../pieces';
import { ModularFolderDetailsFooter } from './ModularFolderDetailsFooter';

type ModularFolderDetailsProps = {
  roomId: string;
  schemaId: string;
  /** May be the one that the phone gave. */
  modularFolderId: string;
  /** Where editors open their panels. */
  portalHostname?: string;
};

const noProperties: ModularRecordProperties = {};

/** What the editors write leaves with the network, and shows at once. */
function useWriters(modularFolderId: string) {
  const dispatch = useDispatch();
  const update = useModularFolderUpdate(modularFolderId);
  const updateRecord = useCallback(
    ({ column, value }: ModularRecordChange) =>
      update([[column.key, { columnType: column.type, value } as ModularRecordProperty]]),
    [update],
  );
  const updateRecordSignature = useCallback(
    (columnKey: string, file?: ModernFile) => {
      if (file) dispatch(OfflineModularFolderActions.addSignature({ id: modularFolderId, columnKey, file }));
      else update([[columnKey, { columnType: 'signature', value: undefined }]]);
    },
    [dispatch, modularFolderId, update],
  );
  return { updateRecord, updateRecordSignature };
}

/** How many children the scroll view has in front of the sections. */
const CHILDREN_BEFORE_SECTIONS = 1;

function Content({
  roomId,
  schemaId,
  modularFolderId,
  portalHostname,
  rootSection,
}: ModularFolderDetailsProps & { rootSection: SchemaSection }) {
  useTrackPage('ModularFolderDetails', { identifier: modularFolderId });
  const lockLookup = useSelector(selectSchemaLockLookup(schemaId));
  const columns = useSelector(selectSchemaOrderedColumns(schemaId));
  const properties = useSelector(ModularFolderSelectors.selectModularFolderProperties(modularFolderId));
  const editorContext = useMemo(() => ({ portalHostname, roomId }), [portalHostname, roomId]);
  const { ModularDetailsContextProvider, modularDetailsElements, scrollViewProps, topElement } = useModularDetails({
    id: modularFolderId,
    rootSection,
    testId: 'ide2e-modularFolder',
    recordProperties: properties ?? noProperties,
    ...useWriters(modularFolderId),
    editorContext,
    columnsContext: useDefaultModularColumnContext(lockLookup, columns),
    offsetIndices: CHILDREN_BEFORE_SECTIONS,
  });
  return (
    <View style={styles.fill}>
      <ModularDetailsContextProvider>
        <KeyboardAwareScrollView {...scrollViewProps}>
          <View>{topElement}</View>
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
    </View>
  );
}

/** One record: an editor for each column of its schema. */
export const ModularFolderDetails = memo(function ModularFolderDetails(props: ModularFolderDetailsProps) {
  const { roomId, schemaId, modularFolderId } = props;
  const verdict = getModularFolderVerdict(useModularFolderStatus(roomId, schemaId, modularFolderId));
  const rootSection = useSelector(selectSchemaRootSection(schemaId));
  if (verdict === 'doesNotExist') return <DoesNotExist />;
  if (verdict === 'loading' || !rootSection) return <Preloader absoluteFill transparent />;
  return (
    <ModularDisplayRequirementsProvider>
      <ModularDisplayExtendedRequirementsProvider recordType="modularFolder">
        <Content {...props} rootSection={rootSection} />
      </ModularDisplayExtendedRequirementsProvider>
    </ModularDisplayRequirementsProvider>
  );
});

const styles = StyleSheet.create({ fill: { flex: 1 }, promotion: { margin: Spacing.S16 } });
