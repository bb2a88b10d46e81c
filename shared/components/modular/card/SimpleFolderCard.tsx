import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import type { ModularRecordProperties } from 'shared/core/domain/record/types';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { Radius, Spacing } from 'shared/uiKit';
import { ModularFolderCard } from './ModularFolderCard';
import { ModularFolderCardDescription } from './ModularFolderCardDescription';
import { ModularFolderLeftIcon } from './ModularFolderLeftIcon';

const FOLDER_CARD_WIDTH = 300;

type SimpleFolderCardProps = {
  schemaId: string;
  modularFolderId: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
};

const noProperties: ModularRecordProperties = {};

/** The card of one record outside its list: all there is to do with it is to open it. */
export function SimpleFolderCard({ schemaId, modularFolderId, onPress, style }: SimpleFolderCardProps) {
  const title = useSelector(ModularFolderSelectors.selectModularFolderTitle(modularFolderId));
  const properties = useSelector(ModularFolderSelectors.selectModularFolderProperties(modularFolderId));
  const { icon = '', color } = useSelector(ModularFolderSelectors.selectModularFolderIconAndColor(modularFolderId));
  return (
    <ModularFolderCard
      title={title}
      leftView={<ModularFolderLeftIcon accessibilityLabel="" name={icon} color={color} />}
      description={<ModularFolderCardDescription schemaId={schemaId} recordProperties={properties ?? noProperties} />}
      hideRightIcon
      isOneTarget
      style={[styles.card, style]}
      onClickCard={onPress}
    />
  );
}

/** The same above its marker on a map. */
export const FolderCardTooltip = (props: Omit<SimpleFolderCardProps, 'style'>) => (
  <SimpleFolderCard {...props} style={styles.tooltip} />
);

const styles = StyleSheet.create({
  card: { borderRadius: Radius.SMALL, overflow: 'hidden' },
  // As high as its texts: no list gives it a height.
  tooltip: { flexGrow: 0, flexBasis: 'auto', minHeight: 56, width: FOLDER_CARD_WIDTH, paddingVertical: Spacing.S8 },
});
