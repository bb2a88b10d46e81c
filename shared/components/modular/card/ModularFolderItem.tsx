/*
 * Connects one record in the store to its card. It selects title, properties, icon and completion
 * by the record's id, and the highlighted checkbox by the schema's. The selection mode then
 * decides whether the left side is a checker or the record's icon, and whether the card acts as a
 * checkbox.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import type { ModularRecordProperties } from 'shared/core/domain/record/types';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { selectSchemaHighlightedColumn } from 'shared/core/modules/schema';
import { ModularFolderChecker, useIsModularFolderSelected, useIsModularFoldersSelectionEnabled } from '../selection';
import { ModularFolderCard } from './ModularFolderCard';
import { ModularFolderCardDescription } from './ModularFolderCardDescription';
import { ModularFolderLeftIcon } from './ModularFolderLeftIcon';

type ModularFolderItemProps = {
  schemaId: string;
  modularFolderId: string;
  /** Without it, there is nothing to tell but the title. */
  hasDescription: boolean;
  /**
   * Pass the same function at each render: a new one would make the memo useless and draw every
   * card again.
   */
  onClickCard?: (id: string) => void;
  /**
   * Without it the icon is part of the card's own target. It's also left unused if the schema has
   * no highlighted checkbox.
   */
  onClickLeftIcon?: (id: string) => void;
};

/**
 * Shared by the records without properties. A new object at each render would make the memoised
 * description render again.
 */
const noProperties: ModularRecordProperties = {};

/** The card of one record, as the store has it. It tells which record was pressed, so that all cards share a handler. */
export const ModularFolderItem = memo(function ModularFolderItem({
  schemaId,
  modularFolderId,
  hasDescription,
  onClickCard,
  onClickLeftIcon,
}: ModularFolderItemProps) {
  const { t } = useTranslation();
  const title = useSelector(ModularFolderSelectors.selectModularFolderTitle(modularFolderId));
  const properties = useSelector(ModularFolderSelectors.selectModularFolderProperties(modularFolderId));
  const icon = useSelector(ModularFolderSelectors.selectModularFolderIconAndColor(modularFolderId));
  // A record without a value counts as not completed.
  const isCompleted = useSelector(ModularFolderSelectors.selectModularFolderCompletedValue(modularFolderId)) ?? false;
  // Undefined if the schema highlights none. The icon then can't be pressed by itself, and its
  // label speaks of opening the folder instead of naming the checkbox.
  const checkbox = useSelector(selectSchemaHighlightedColumn(schemaId));
  const isSelecting = useIsModularFoldersSelectionEnabled();
  const isSelected = useIsModularFolderSelected(modularFolderId);
  // Outside the selection mode `isSelected` has to be undefined, not false, or the card would
  // present itself as an unticked checkbox. While records are chosen, the checker takes the icon's
  // place and the right icon goes.
  return (
    <ModularFolderCard
      title={title}
      description={
        hasDescription && (
          <ModularFolderCardDescription schemaId={schemaId} recordProperties={properties ?? noProperties} />
        )
      }
      leftView={
        isSelecting ? (
          <ModularFolderChecker isSelected={isSelected} />
        ) : (
          <ModularFolderLeftIcon
            accessibilityLabel={checkbox ? `${checkbox.name}: ${title}` : t('openFolder')}
            name={icon.icon ?? ''}
            color={icon.color}
            isChecked={checkbox && isCompleted}
            onClick={checkbox && onClickLeftIcon && (() => onClickLeftIcon(modularFolderId))}
          />
        )
      }
      isOneTarget={!onClickLeftIcon}
      isSelected={isSelecting ? isSelected : undefined}
      hideRightIcon={isSelecting}
      onClickCard={onClickCard && (() => onClickCard(modularFolderId))}
    />
  );
});
