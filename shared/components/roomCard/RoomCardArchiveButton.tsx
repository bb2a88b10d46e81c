/*
 * Draws the round button that archives a room or brings it back. useArchive tells the present
 * state and supplies the actions; a press closes the swiped row, then runs the fitting action or
 * explains that it isn't possible.
 */
import type { RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import type { SwipeRowHandle } from 'shared/components/swipeRow';
import { showAlertHere } from 'shared/core/runtime/showAlertHere';
import { Color, Icon, Pressable, Spacing, styleObject } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { useArchive } from './useArchive';

/**
 * The ref belongs to the swipe row around the card and may still be null, in which case recentring
 * is skipped.
 */
type RoomCardArchiveButtonProps = { roomId: string; swipeableRef: RefObject<SwipeRowHandle | null> };

/** Lies under the row of a room until the row is swiped to the left. */
export function RoomCardArchiveButton({ roomId, swipeableRef }: RoomCardArchiveButtonProps) {
  const { t } = useTranslation();
  const { isArchived, archive, unarchive } = useArchive(roomId, 'room_card_swipe');
  const press = () => {
    // Done before anything else, so the row closes even when the action turns out to be
    // unavailable and an alert follows.
    swipeableRef.current?.recenter();
    const act = isArchived ? unarchive : archive;
    // A missing action means that it can't be done now. An archived room without unarchive, for
    // example, gets the 'cannotUnArchive' alert.
    if (act) return act();
    const title = t(isArchived ? 'cannotUnArchive' : 'cannotArchive');
    showAlertHere({ title, buttons: [{ text: t('ok'), style: 'cancel' }] });
  };
  return (
    <View style={styles.column}>
      <Pressable accessibilityLabel={t('archiveButton')} style={dimmedWhilePressed(styles.button)} onPress={press}>
        <Icon name={isArchived ? 'unarchive' : 'archive'} size="LARGE" color="WHITE" />
      </Pressable>
    </View>
  );
}

/**
 * Width and height are both 50 and the corner radius is half of that, 25, which makes the button a
 * circle.
 */
const DIAMETER = 50;

const styles = StyleSheet.create({
  column: { ...styleObject.borderBottom, height: '100%', justifyContent: 'center', paddingHorizontal: Spacing.S16 },
  button: {
    width: DIAMETER,
    height: DIAMETER,
    borderRadius: DIAMETER / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Color.GREEN_LAGOON,
  },
});
