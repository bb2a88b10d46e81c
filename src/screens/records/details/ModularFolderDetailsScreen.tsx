/*
 * Puts a record's details on a screen of their own, under a header that follows the record. Page
 * and header are separate components that meet in the route's parameters: the page works out the
 * title and writes it there, the header reads it. Both look up the record's schema in the store.
 */
import type { StackHeaderProps } from '@react-navigation/stack';
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useModularFolderStatus } from 'shared/components/modular/availability';
import { ModularFolderSelectors, useModularFolderTitle } from 'shared/core/modules/modularFolder';
import { selectSchemaName } from 'shared/core/modules/schema';
import { ColorStyle, DefaultLayoutHeader, HeaderIconButton, HeaderSide } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { keepCovered, type ScreenRecord, useRouteService } from 'src/navigation';
import { ModularFolderDetails } from './ModularFolderDetails';
import { ModularFolderDetailsMenu } from './ModularFolderDetailsMenu';

/**
 * A missing animateBack counts as true, and a missing title shows as empty until the page has
 * written one.
 */
export type ModularFolderDetailsParams = {
  roomId: string;
  folderId: string;
  schemaId: string;
  /** False for a screen that is closed rather than left. */
  animateBack?: boolean;
  /** Written by the screen itself. */
  title?: string;
};

function ModularFolderDetailsHeader({ navigation }: StackHeaderProps) {
  const { t } = useTranslation();
  const routeService = useRouteService<ModularFolderDetailsParams>();
  const folderId = routeService.getParam('folderId', '');
  // Without the fallback that the page has: undefined means that the store has no schema for this
  // record, and that hides the menu. The route's schemaId in its place would keep the menu for a
  // deleted record.
  const schemaId = useSelector(ModularFolderSelectors.selectModularFolderSchemaId(folderId));
  return (
    <DefaultLayoutHeader
      headerTitle={routeService.getParam('title', '')}
      headerLeft={
        <HeaderSide>
          <HeaderIconButton
            icon={routeService.getParam('animateBack', true) ? 'chevron-left' : 'x-close'}
            accessibilityLabel={t('back')}
            onPress={() => navigation.goBack()}
          />
        </HeaderSide>
      }
      headerRight={
        // Nothing can be done with a record that isn't there.
        schemaId && (
          <ModularFolderDetailsMenu
            roomId={routeService.getParam('roomId', '')}
            schemaId={schemaId}
            folderId={folderId}
          />
        )
      }
    />
  );
}

function ModularFolderDetailsPage() {
  const { t } = useTranslation();
  const routeService = useRouteService<ModularFolderDetailsParams>();
  const roomId = routeService.getParam('roomId', '');
  const folderId = routeService.getParam('folderId', '');
  // The route's own serves until the record is there, and once it's gone.
  const givenSchemaId = routeService.getParam('schemaId', '');
  const schemaId = useSelector(ModularFolderSelectors.selectModularFolderSchemaId(folderId)) ?? givenSchemaId;
  const { isDeleted, considerNoConnection } = useModularFolderStatus(roomId, schemaId, folderId);
  const information = useModularFolderTitle(useSelector(selectSchemaName(schemaId)));
  // The title hook runs before this choice and not inside it, since hooks can't be called
  // conditionally.
  const title = isDeleted || considerNoConnection ? t('modularFolderNotAccessible') : information;
  useEffect(() => {
    // Writing a parameter renders the screen again, so it's done only when the text differs. If
    // the title goes from A to B, one call writes B and the next run finds both equal.
    if (routeService.getParam('title') !== title) routeService.setParams({ title });
  }, [routeService, title]);
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.frame, { paddingBottom: bottom }]}>
      <ModularFolderDetails roomId={roomId} schemaId={schemaId} modularFolderId={folderId} />
    </View>
  );
}

/**
 * The navigator calls header as a plain function. Returning an element from it gives
 * ModularFolderDetailsHeader a component of its own, which its hooks need.
 */
export const ModularFolderDetailsScreen: ScreenRecord = {
  Component: ModularFolderDetailsPage,
  NavigationOptions: { ...keepCovered, header: (props) => <ModularFolderDetailsHeader {...props} /> },
};

const styles = StyleSheet.create({ frame: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
