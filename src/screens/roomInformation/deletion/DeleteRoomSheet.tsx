/*
 * Asks for the room's name before the delete button works. The typed text stays in the input,
 * which reports only whether it matches, and that one flag enables the button. The deletion itself
 * is left to useDeleteRoom, which closes the sheet on success alone, so after a failure the typed
 * name is still there for another try.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Button, Callout, Sheet, Spacing, Text } from 'shared/uiKit';
import { DeleteConfirmationInput, normalizeConfirmation } from './DeleteConfirmationInput';
import { useDeleteRoom } from './useDeleteRoom';

const sheet = Sheet({ native: 'bottom', web: 'popup' });

type DeleteRoomProps = { roomId: string; roomName: string };

function DeleteRoom({ roomId, roomName, onClose }: DeleteRoomProps & { onClose: () => void }) {
  const { t } = useTranslation();
  const [isMatching, setMatching] = useState(false);
  const { isDeleting, deleteRoom } = useDeleteRoom({ roomId, roomName, onDeleted: onClose });
  // The name is shown the way it's compared: "  Été   à Nice " is asked for as "Ete a Nice". A
  // name made of blanks comes out empty, and an empty input never matches, so a translated word is
  // asked for in its place. Without it such a room couldn't be deleted.
  return (
    <sheet.Paper>
      <sheet.Header onClose={onClose}>{t('deleteRoom.title')}</sheet.Header>
      <sheet.Content>
        <View style={styles.content}>
          <DeleteConfirmationInput
            expectedValue={normalizeConfirmation(roomName) || t('deleteOption.emptyExpected')}
            onValueMatches={setMatching}
            accessibilityLabel={t('deleteRoom.input')}
          />
          <Callout backgroundColor="#FDF3ED" borderColor="ORANGE_BASIC" style={styles.warning}>
            <Text>{t('deleteRoom.subtitle', { title: roomName })}</Text>
          </Callout>
        </View>
      </sheet.Content>
      <sheet.Footer>
        <Button
          destructive
          text={t('deleteRoom.delete')}
          disabled={!isMatching}
          loading={isDeleting}
          style={styles.button}
          onPress={() => void deleteRoom()}
        />
      </sheet.Footer>
    </sheet.Paper>
  );
}

/** Deletes a room once its name is typed: nothing that was in it can be brought back. */
export const DeleteRoomSheet = sheet.create<DeleteRoomProps>(() => DeleteRoom).withDefaults({ size: 'MEDIUM' });

const styles = StyleSheet.create({
  content: { gap: Spacing.S16, paddingVertical: Spacing.S16 },
  warning: { padding: Spacing.S12 },
  button: { flex: 1 },
});
