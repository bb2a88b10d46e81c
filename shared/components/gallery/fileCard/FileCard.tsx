/*
 * Draws any kind of file as a row with its icon, name, date and folders, for lists that differ in
 * whose selection they use. The card reads from the store whether it is selected and whether it is
 * being opened, and reports changes through onSelect. What a tap or a long press does is decided
 * in useFileCardOnPress, which gets the card's props and the function that flips the selection.
 */
import dayjs from 'dayjs';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getSmallPillHeight, Pill } from 'shared/components/pills';
import type { MiniMedia } from 'shared/core/domain/miniMedia';
import { selectIsLoading } from 'shared/core/modules/loader';
import { type MessageSlice, type SelectionSource, selectors } from 'shared/core/modules/message';
import { generateOpenMiniMediaLoaderId } from 'shared/core/modules/miniMedia';
import { Pressable, Spacing, Text } from 'shared/uiKit';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { IconSize } from 'shared/uiKit/theme';
import { Checkbox } from '../Checkbox';
import { FileCardIcon } from './FileCardIcon';
import { MoreDirectories } from './MoreDirectories';
import { useFileCardOnPress } from './useFileCardOnPress';

/**
 * Height of the name's single line at font scale 1.
 */
const NAME_HEIGHT = 22;

/** With the font scale that somebody needs. */
export function useFileCardHeight(): number {
  // A smaller font scale doesn't make the card lower: 0.8 counts as 1 and gives the name 22, while
  // 1.5 gives it 33.
  const scale = Math.max(useFontScale(), 1);
  // Adds up the name, the gap in styles.texts, the pill and S8 above and below. Lists use this
  // number as the item's height before drawing it, so a change to the card's layout has to be made
  // here too.
  return NAME_HEIGHT * scale + Spacing.S4 + getSmallPillHeight(scale) + 2 * Spacing.S8;
}

type FileCardProps = {
  media: MiniMedia;
  /** The folder whose list the card is in. */
  directoryId?: string;
  /** The screen whose selection the card belongs to. */
  selectionSource: SelectionSource;
  /** A tap selects, in place of opening the file. */
  forceSelection: boolean;
  /**
   * May be left out, in which case flipping does nothing.
   */
  onSelect?: (messageIds: readonly string[], selected: boolean) => void;
  /**
   * Leaves only the date below the name.
   */
  hideDirectories?: boolean;
  /**
   * Stops the press and the checkbox alike, whereas a file that is being opened stops only the
   * press.
   */
  disabled?: boolean;
  /** From where people open it, as analytics call that place. */
  trackingSource: string;
};

/** One file of a room, with the day on which it came and the folders that hold it. */
export const FileCard = memo(function FileCard(props: FileCardProps) {
  const { media, selectionSource, forceSelection, onSelect, hideDirectories = false, disabled = false } = props;
  const { roomId, messageId, name, createdAt } = media;
  const isOpening = useSelector(selectIsLoading(generateOpenMiniMediaLoaderId(roomId, messageId)));
  // The selection is a record with message ids as keys, so "in" is enough. Since the result is a
  // boolean, a change to another file's selection doesn't render this card again.
  const selected = useSelector(
    (state: MessageSlice) => messageId in selectors.selectMessageSelection(roomId, selectionSource)(state).selection,
  );
  const flip = () => onSelect?.([messageId], !selected);
  // Yields onPress and onLongPress, which are spread into the Pressable below.
  const press = useFileCardOnPress({ ...props, toggle: flip });
  // A minimum, so that the row isn't lower than the height the gallery's list reckons with.
  return (
    <View style={[styles.card, { minHeight: useFileCardHeight() }]}>
      <Pressable
        accessibilityLabel="file-card"
        accessibilityHint={name}
        disabled={disabled || isOpening}
        style={dimmedWhilePressed(styles.file)}
        {...press}
      >
        <FileCardIcon isLoading={isOpening} media={media} />
        <View style={styles.texts}>
          <Text numberOfLines={1} ellipsizeMode="middle" accessibilityLabel={name}>
            {name}
          </Text>
          <View style={styles.pills}>
            <Pill size="small" icon="calendar" content={dayjs(createdAt).format('DD/MM/YYYY')} style={styles.whole} />
            {!hideDirectories && <MoreDirectories messageId={messageId} />}
          </View>
        </View>
      </Pressable>
      {(selected || forceSelection) && (
        <Checkbox size={IconSize.LARGE} checked={selected} disabled={disabled} greyedNotSelected onPress={flip} />
      )}
    </View>
  );
});

/**
 * "whole" keeps the date from being squeezed when a folder's long name shares the line.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S8, paddingRight: Spacing.S16 },
  file: { flex: 1, alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', gap: Spacing.S8 },
  texts: { flex: 1, gap: Spacing.S4 },
  pills: { flexDirection: 'row', gap: Spacing.S4 },
  whole: { flexShrink: 0 },
});
