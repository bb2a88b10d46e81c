/*
 * Chooses and draws the header of the records screen. A schema that doesn't exist gets a plain
 * header with a back button; otherwise the choice is between the search header and the one for a
 * running selection. The menu of the search header starts that selection, which swaps the headers,
 * and the back button of the selection header ends it. Both pass the search text up through
 * onSearch, so the screen owns it.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { SimpleSearchHeader } from 'shared/components/modular/details';
import {
  useIsModularFoldersSelectionEnabled,
  useOnChangeModularFoldersSelectionType,
} from 'shared/components/modular/selection';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { selectSchemaExists, selectSchemaIcon, selectSchemaType } from 'shared/core/modules/schema';
import {
  type ActionSheetOptionRecord,
  DefaultLayoutHeader,
  HeaderIconButton,
  HeaderSide,
  Icon,
  LegacyActionSheet,
  Spacing,
  Text,
} from 'shared/uiKit';
import { useNavigationService } from 'src/navigation';
import { ModularFoldersSelectionHeader } from './selection';

/** What else can be done in a screen, behind three dots. */
function ConversationRightHeaderButtons({ items }: { items: readonly ActionSheetOptionRecord[] }) {
  const { t } = useTranslation();
  const [isOpen, setOpen] = useState(false);
  // Stands after the hooks, which have to run in the same order on every render. Without items
  // there is no button, rather than one that opens an empty sheet.
  if (items.length === 0) return null;
  return (
    <>
      <HeaderIconButton icon="dots-vertical" accessibilityLabel={t('options')} onPress={() => setOpen(true)} />
      <LegacyActionSheet open={isOpen} onClose={() => setOpen(false)} title={t('options')} options={items} />
    </>
  );
}

function ModularFoldersMenuButton({ roomId, schemaId }: Pick<HeaderProps, 'roomId' | 'schemaId'>) {
  const { t } = useTranslation();
  const navigationService = useNavigationService();
  const schemaType = useSelector(selectSchemaType(schemaId));
  const changeSelectionType = useOnChangeModularFoldersSelectionType();
  // Until the type is known it can't be said which items belong in the menu, so no button is
  // shown.
  if (!schemaType) return null;
  const bulkExport = {
    label: t('modularFoldersMenu.bulkExport'),
    icon: 'check-done-01',
    // Opens nothing by itself: it sets the selection type, and the header, the list's header and
    // its footer change with it.
    onPress: () => changeSelectionType('download'),
  };
  const importFromTemplates = {
    label: t('modularFoldersMenu.importFromTemplates'),
    icon: 'list',
    onPress: () => navigationService.navigate('ImportChecklistTemplate', { roomId, schemaId }),
  };
  // Templates can only be imported for a schema of type checkbox. For any other type the export is
  // the one item.
  const items = schemaType === 'checkbox' ? [bulkExport, importFromTemplates] : [bulkExport];
  return <ConversationRightHeaderButtons items={items} />;
}

/**
 * onGoBack is a prop because going back means different things: leaving the screen in the default
 * header, ending the selection in the other.
 */
type HeaderProps = {
  roomId: string;
  schemaId: string;
  onGoBack: () => void;
  onSearch: (text: string) => void;
};

/** The kind of records, and how many of them are done. */
function ModularFoldersDefaultHeader({ roomId, schemaId, onGoBack, onSearch }: HeaderProps) {
  const { t } = useTranslation();
  // May give no name, in which case the title stands without an icon.
  const icon = ZSchemaUtils.getSchemaIconName(useSelector(selectSchemaIcon(schemaId)));
  // Can be an empty string, and then the icon is held back too, so that it doesn't stand alone.
  const summary = useSelector(ModularFolderSelectors.selectModularFoldersSummary(roomId, schemaId));
  return (
    <SimpleSearchHeader
      id="ide2e-header-back"
      placeholder={t('search')}
      onFilterSet={onSearch}
      onGoBackPress={onGoBack}
      header={
        <View style={styles.title}>
          {icon && summary !== '' && <Icon name={icon} size="MEDIUM" />}
          <Text size="TITLE" weight="medium" numberOfLines={2} style={styles.summary} accessibilityRole="header">
            {summary}
          </Text>
        </View>
      }
      headerRight={<ModularFoldersMenuButton roomId={roomId} schemaId={schemaId} />}
    />
  );
}

function ModularFoldersHeader(props: HeaderProps) {
  const isSelecting = useIsModularFoldersSelectionEnabled();
  const changeSelectionType = useOnChangeModularFoldersSelectionType();
  if (!isSelecting) return <ModularFoldersDefaultHeader {...props} />;
  // The onGoBack from the props is left aside on purpose here: going back sets the selection type
  // to none and keeps the user on the screen, where the default header returns.
  return <ModularFoldersSelectionHeader onSearch={props.onSearch} onGoBack={() => changeSelectionType('none')} />;
}

/**
 * Callers don't give onGoBack; it is filled in here with leaving the screen, for the default
 * header and the fallback alike.
 */
export function ModularFoldersScreenHeader(props: Omit<HeaderProps, 'onGoBack'>) {
  const { t } = useTranslation();
  const navigationService = useNavigationService();
  const goBack = () => navigationService.goBack();
  // The hook sits in the condition but runs on every render, as nothing returns before it. The
  // fallback keeps a back button, so a user whose schema is gone can still leave.
  if (useSelector(selectSchemaExists(props.schemaId))) return <ModularFoldersHeader {...props} onGoBack={goBack} />;
  return (
    <DefaultLayoutHeader
      headerTitle={t('modularFolderNotAccessible')}
      headerLeft={
        <HeaderSide>
          <HeaderIconButton icon="chevron-left" accessibilityLabel={t('back')} onPress={goBack} />
        </HeaderSide>
      }
    />
  );
}

/**
 * Title and summary may both shrink, so a long summary wraps to its two lines and leaves room for
 * the buttons beside it.
 */
const styles = StyleSheet.create({
  title: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S8, flexShrink: 1 },
  summary: { flexShrink: 1 },
});
