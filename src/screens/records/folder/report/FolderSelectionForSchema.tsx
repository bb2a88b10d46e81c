/*
 * Shows the room's records of one schema as a list to tick. The choice lives in local state while
 * people edit it and reaches the caller through `onSelect` when they press the footer button, so
 * leaving without that press changes nothing outside.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getModularRecordTitle } from 'shared/core/domain/record';
import { dateFormatter } from 'shared/core/localisation/dateFormatter';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { ActionFooter, Preloader, Spacing, Text, ZSelectionList } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';

type FolderSelectionForSchemaProps = {
  roomId: string;
  schemaId: string;
  defaultValues?: readonly string[];
  onSelect: (ids: readonly string[]) => void;
};

/** Lets people choose among the room's records of one kind. What they chose counts once they confirm it. */
export function FolderSelectionForSchema(props: FolderSelectionForSchemaProps) {
  const { roomId, schemaId, defaultValues = [], onSelect } = props;
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  // The earlier choice is read on mount alone. A later change of `defaultValues` doesn't reach the
  // list, nor does it overwrite what people are ticking.
  const [selected, setSelected] = useState(defaultValues);
  // `isLoaded` tells "no records" from "not here yet": without it the notice would flash up while
  // records are still loading. The footer stays in each case, and confirming before the list
  // appears hands back the choice that came in.
  const { isLoaded, folders } = useSelector(
    ModularFolderSelectors.selectOrderedModularFoldersWithRoomIdAndSchemaId({ roomId, schemaId }),
  );
  const items = folders.map((folder) => ({
    identifier: folder.id,
    // Those without a name can only be told apart by their time.
    label: getModularRecordTitle(folder) || dateFormatter.format(folder.updatedAt),
  }));
  const confirm = t('generateReportConfirm');
  return (
    <View style={[styles.fill, { paddingBottom: bottom }]}>
      <View style={styles.fill}>
        {!isLoaded ? (
          <Preloader transparent />
        ) : items.length === 0 ? (
          <Text style={styles.notice}>{t('generateReportNoTasks')}</Text>
        ) : (
          <ZSelectionList isMultiple selectAll items={items} selected={selected} setSelected={setSelected} />
        )}
      </View>
      <ActionFooter actions={[{ text: confirm, accessibilityLabel: confirm, onPress: () => onSelect(selected) }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  notice: { padding: Spacing.S24, textAlign: 'center' },
});
