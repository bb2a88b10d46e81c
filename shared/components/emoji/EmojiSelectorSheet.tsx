import { lazy, Suspense } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { type EmojiSlice, type EmojiSpace, EmojiStateActions } from 'shared/core/modules/emoji';
import { selectCurrentPoolLanguage } from 'shared/core/modules/pool';
import { untilLoaded } from 'shared/core/runtime/untilLoaded';
import { Sheet, Skeleton, Spacing, useAnimationContext } from 'shared/uiKit';
import { EMOJI_WIDTH } from './evenlySpread';

// The emojis and their words are a tenth of the app. Few people need them when it starts.
const EmojiSelector = lazy(() => untilLoaded(() => import('./EmojiSelector')));

const CONTENT_HEIGHT = 400;
/** By then the sheet is on its way out, and nobody sees the recent emojis change places. */
const RECORD_DELAY_MS = 250;

const skeletonRows = Array.from({ length: CONTENT_HEIGHT / EMOJI_WIDTH }, (_, row) => row);

const EmojiListSkeleton = () => (
  <View>
    {skeletonRows.map((row) => (
      <View key={row} style={styles.skeletonRow}>
        <Skeleton width="100%" height={EMOJI_WIDTH - 10} borderRadius={EMOJI_WIDTH / 2} />
      </View>
    ))}
  </View>
);

const sheet = Sheet({ native: 'bottom', web: 'anchored' });

type EmojiSelectorSheetProps = {
  /** Where the emoji goes: each place has its own recent ones. */
  recentEmojiSpace: EmojiSpace;
  onEmojiSelected: (emoji: string) => void;
};

function EmojiSelectorPaper(props: EmojiSelectorSheetProps & { onClose: () => void }) {
  const { recentEmojiSpace, onEmojiSelected, onClose } = props;
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { width } = useWindowDimensions();
  const poolLanguage = useSelector(selectCurrentPoolLanguage);
  const recentEmojis = useSelector(({ emoji }: EmojiSlice) => emoji.recent[recentEmojiSpace]);
  const { animationState } = useAnimationContext();
  const isMoving = animationState !== 'undetermined' && animationState !== 'entered';
  const select = (emoji: string) => {
    onEmojiSelected(emoji);
    onClose();
    setTimeout(() => dispatch(EmojiStateActions.used({ emoji, space: recentEmojiSpace })), RECORD_DELAY_MS);
  };
  return (
    <sheet.Paper noSafeAreaBottom width={CONTENT_HEIGHT}>
      <sheet.Header onClose={onClose}>{t('pickAnEmoji')}</sheet.Header>
      <sheet.GrowingContent noPadding height={CONTENT_HEIGHT}>
        {isMoving ? (
          <EmojiListSkeleton />
        ) : (
          <Suspense fallback={<EmojiListSkeleton />}>
            <EmojiSelector
              width={width}
              poolLanguage={poolLanguage}
              recentEmojis={recentEmojis}
              onEmojiSelected={select}
            />
          </Suspense>
        )}
      </sheet.GrowingContent>
    </sheet.Paper>
  );
}

export const EmojiSelectorSheet = sheet.create<EmojiSelectorSheetProps>(() => EmojiSelectorPaper);

const styles = StyleSheet.create({
  skeletonRow: { height: EMOJI_WIDTH, justifyContent: 'center', paddingHorizontal: Spacing.S16 },
});
