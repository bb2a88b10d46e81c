/*
 * Draws a document as a row with an icon, its name and its date, and a checkbox when selecting.
 * Whether it is selected comes from the parent and changes go back through onSelect, so the card
 * keeps no selection of its own. Opening goes through the store instead: the card dispatches the
 * action and watches the loader of that same message to show progress.
 */
import dayjs from 'dayjs';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { getSmallPillHeight, Pill } from 'shared/components/pills';
import type { MiniDocument } from 'shared/core/domain/miniMedia';
import { selectIsLoading } from 'shared/core/modules/loader';
import { generateOpenMiniMediaLoaderId, MiniMediaActions } from 'shared/core/modules/miniMedia';
import { Icon, Preloader, Pressable, Spacing, Text } from 'shared/uiKit';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { IconSize } from 'shared/uiKit/theme';
import { Checkbox } from '../Checkbox';

/**
 * Width and height of the box that holds either the icon or the preloader, so that the name
 * doesn't shift when one replaces the other.
 */
const LEFT_CONTAINER_SIZE = 38;
/**
 * Height of the name's single line at font scale 1.
 */
const NAME_HEIGHT = 22;

/** With the font scale that somebody needs. */
export function useFileCardHeight(): number {
  // Scales below 1 count as 1: at 0.8 the name still gets 22, at 1.5 it gets 33.
  const scale = Math.max(useFontScale(), 1);
  // The name, the gap between the texts, the pill, and a space of S8 both above and below. The gap
  // must match the one in styles.texts.
  return NAME_HEIGHT * scale + Spacing.S4 + getSmallPillHeight(scale) + 2 * Spacing.S8;
}

function FileCardIcon({ isLoading }: { isLoading: boolean }) {
  return (
    <View style={styles.icon}>
      {isLoading ? <Preloader size="small" /> : <Icon name="file-04" color="ACTION_CTA" />}
    </View>
  );
}

type FileCardProps = {
  media: MiniDocument;
  selected: boolean;
  /** A tap selects, in place of opening the file. */
  forceSelection: boolean;
  /**
   * Receives the state that is wanted, not the present one.
   */
  onSelect: (messageIds: readonly string[], selected: boolean) => void;
  /** From where people open it, as analytics call that place. */
  trackingSource: string;
};

/** One file of a room, with the day on which it came. */
export const FileCard = memo(function FileCard(props: FileCardProps) {
  const { media, selected, forceSelection, onSelect, trackingSource } = props;
  const { roomId, messageId, name, createdAt } = media;
  const dispatch = useDispatch();
  // The loader's id is made of room and message, so only the card being opened shows the
  // preloader. It also disables the press, which keeps a second tap from opening the file again.
  const isOpening = useSelector(selectIsLoading(generateOpenMiniMediaLoaderId(roomId, messageId)));
  // Serves the long press, the checkbox and, with forceSelection, the tap. An unselected file asks
  // for true, a selected one for false.
  const flip = () => onSelect([messageId], !selected);
  const open = () => dispatch(MiniMediaActions.openMiniMedia({ roomId, messageId, trackingSource }));
  return (
    <View style={styles.card}>
      <Pressable
        accessibilityLabel="file-card"
        accessibilityHint={name}
        disabled={isOpening}
        style={dimmedWhilePressed(styles.file)}
        onPress={forceSelection ? flip : open}
        onLongPress={flip}
      >
        <FileCardIcon isLoading={isOpening} />
        <View style={styles.texts}>
          <Text numberOfLines={1} ellipsizeMode="middle" accessibilityLabel={name}>
            {name}
          </Text>
          <View style={styles.pills}>
            <Pill size="small" icon="calendar" content={dayjs(createdAt).format('DD/MM/YYYY')} />
          </View>
        </View>
      </Pressable>
      {(selected || forceSelection) && (
        <Checkbox size={IconSize.LARGE} checked={selected} greyedNotSelected onPress={flip} />
      )}
    </View>
  );
});

/**
 * "file" stretches over the card's whole height, so the area that can be pressed is more than the
 * texts.
 */
const styles = StyleSheet.create({
  card: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: Spacing.S8, paddingRight: Spacing.S16 },
  file: { flex: 1, alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', gap: Spacing.S8 },
  icon: { width: LEFT_CONTAINER_SIZE, height: LEFT_CONTAINER_SIZE, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: Spacing.S4 },
  pills: { flexDirection: 'row' },
});
