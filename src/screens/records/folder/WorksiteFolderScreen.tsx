import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, View } from 'react-native';
import { DetailsSection, SectionHeader, SectionSpacer } from 'shared/components/modular/details';
import { useSubscribeToModularFolders } from 'shared/core/modules/modularFolder';
import { useTrackPage } from 'shared/core/modules/tracking';
import { ColorStyle } from 'shared/uiKit';
import { useAndroidBackHandler, useSafeAreaInsets } from 'shared/uiKit/hooks';
import { type ScreenRecord, useNavigationService, useRawNavigation, useRouteService } from 'src/navigation';
import { DocumentSection } from 'src/screens/galleries';
import { ModularSchemaList } from './ModularSchemaList';

/** "Back" leads from the folder to the chat of the same room. */
function useAndroidBackToMessenger(): void {
  const navigation = useRawNavigation();
  useAndroidBackHandler(() => {
    navigation.navigate('ConversationMessenger');
    return true;
  });
}

function SchemaListSection({ roomId }: { roomId: string }) {
  const { t } = useTranslation();
  const navigationService = useNavigationService();
  return (
    <DetailsSection>
      <SectionHeader title={t('worksiteFolder.formsSectionTitle')} titleElementId="room-schema-section" />
      <ModularSchemaList
        roomId={roomId}
        onPress={(schemaId) => navigationService.navigate('ModularFolders', { roomId, schemaId })}
      />
    </DetailsSection>
  );
}

/** The page of a conversation that gathers what a room keeps. */
function WorksiteFolder() {
  const roomId = useRouteService<{ roomId: string }>().getParam('roomId', '');
  const { bottom } = useSafeAreaInsets();
  useAndroidBackToMessenger();
  useTrackPage('WorksiteFolder', { identifier: roomId });
  useSubscribeToModularFolders(roomId);
  return (
    <View style={[styles.page, { paddingBottom: bottom }]}>
      <ScrollView style={styles.scroll} keyboardShouldPersistTaps="handled">
        <SectionSpacer />
        <DocumentSection roomId={roomId} />
        <SectionSpacer />
        <SchemaListSection roomId={roomId} />
      </ScrollView>
    </View>
  );
}

export const WorksiteFolderScreen: ScreenRecord = { Component: WorksiteFolder };

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  scroll: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_STANDARD },
});
