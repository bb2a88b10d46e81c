/*
 * Lists the places that the chosen messages of a room can go: the schemas of the room's pool
 * first, then the room's root directories. The attachment kinds found in the selection decide what
 * is open to a press, and both halves are judged by the same kinds. Nothing is filed here: a press
 * hands the id of a schema or a directory to the caller, which decides what comes next.
 */
import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { AddDirectoryFlow, DirectoryList } from 'shared/components/directory';
import { KeyboardAwareScrollView } from 'shared/components/keyboardAwareScrollView';
import { useLoader } from 'shared/components/loader';
import {
  DetailsSection,
  SectionHeader,
  SectionHeaderLabelButton,
  SectionSpacer,
} from 'shared/components/modular/details';
import { ModularSchemaListContent } from 'shared/components/modular/schemaList';
import { RoomBanner } from 'shared/components/roomBanner';
import { ROOT_DIRECTORY_ID } from 'shared/core/domain/directory';
import type { FolderSchema } from 'shared/core/domain/schema';
import { DirectorySelectors, useSubscribeToDirectories } from 'shared/core/modules/directory';
import { useSubscribeToModularFolders } from 'shared/core/modules/modularFolder';
import { selectRoomPoolId } from 'shared/core/modules/room';
import { selectPoolFolderSchemas } from 'shared/core/modules/schema';
import { Spacing } from 'shared/uiKit';
import { useBooleanState, useSafeAreaInsets } from 'shared/uiKit/hooks';
import { doAllMessageAttachmentTypesMatchDirectory, doesSchemaMatchMessageAttachmentTypes } from './compatibility';
import { useSelectedKinds } from './useSelectedKinds';

type DirectorySectionProps = { roomId: string; isCompatible: boolean; onPress: (directoryId: string) => void };

/**
 * One flag rules the whole section, since directories are not judged one by one: when the
 * selection doesn't fit, the list is told to disable what is incompatible and the button for a new
 * directory goes away, as a new one couldn't take the messages either.
 */
function DirectorySection({ roomId, isCompatible, onPress }: DirectorySectionProps) {
  const { t } = useTranslation();
  useSubscribeToDirectories(roomId);
  const directories = useSelector(DirectorySelectors.selectRootDirectories(roomId));
  const { loaderId, loading } = useLoader({ prefix: 'addRootDirectoryFromAttachFlow' });
  const [isAdding, add, stopAdding] = useBooleanState();
  return (
    <DetailsSection>
      <SectionHeader title={t('directories')}>
        {isCompatible && <SectionHeaderLabelButton label={t('add')} onPress={add} />}
      </SectionHeader>
      <DirectoryList
        roomId={roomId}
        directoryId={ROOT_DIRECTORY_ID}
        directories={directories}
        disableIncompatible={!isCompatible}
        onPressDirectory={onPress}
        newDirectoryElement={
          <AddDirectoryFlow
            open={isAdding}
            onClose={stopAdding}
            roomId={roomId}
            parentId={ROOT_DIRECTORY_ID}
            loaderId={loaderId}
            loading={loading}
          />
        }
      />
    </DetailsSection>
  );
}

type AttachMessagePanelProps = {
  roomId: string;
  onSchemaPress: (schemaId: string) => void;
  onDirectoryPress: (directoryId: string) => void;
};

/** Everything that the chosen messages can be filed into. What doesn't take them all is greyed. */
export function AttachMessagePanel({ roomId, onSchemaPress, onDirectoryPress }: AttachMessagePanelProps) {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  useSubscribeToModularFolders(roomId);
  // The schemas belong to the pool and not to the room, so the pool's id has to be found first.
  const poolId = useSelector(selectRoomPoolId(roomId));
  const schemas = useSelector(selectPoolFolderSchemas(poolId));
  const kinds = useSelectedKinds(roomId);
  // The banner and the list share this test, so the banner can't disagree with the greyed rows. It
  // changes identity with the kinds, which lets the list notice a new selection.
  const isSchemaDisabled = useCallback(
    (schema: FolderSchema) => !doesSchemaMatchMessageAttachmentTypes(schema, kinds),
    [kinds],
  );
  // One schema that doesn't fit is enough for the banner: with three schemas of which one is
  // refused, it shows. With no schemas it stays away, even if the directories are greyed. It
  // stands outside the scroll view, so it remains in sight while the list moves.
  return (
    <>
      {schemas.some(isSchemaDisabled) && (
        <View style={styles.banner}>
          <RoomBanner bannerType="info" floating bannerText={t('schemasIncompatibleMobile')} />
        </View>
      )}
      <KeyboardAwareScrollView contentContainerStyle={{ paddingBottom: bottom }}>
        {schemas.length > 0 && (
          <>
            <DetailsSection>
              <SectionHeader title={t('schemas')} />
              <ModularSchemaListContent
                roomId={roomId}
                schemas={schemas}
                isSchemaDisabled={isSchemaDisabled}
                onPress={onSchemaPress}
              />
            </DetailsSection>
            <SectionSpacer />
          </>
        )}
        <DirectorySection
          roomId={roomId}
          isCompatible={doAllMessageAttachmentTypesMatchDirectory(kinds)}
          onPress={onDirectoryPress}
        />
      </KeyboardAwareScrollView>
    </>
  );
}

const styles = StyleSheet.create({ banner: { paddingHorizontal: Spacing.S16, paddingTop: Spacing.S8 } });
