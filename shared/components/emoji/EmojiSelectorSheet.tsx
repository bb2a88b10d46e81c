/*
 * Shows the emoji selector in a sheet and connects it to the store, from which it takes the
 * workspace's language and the recent emojis of one space. A picked emoji goes to the caller, the
 * sheet closes, and only later is the emoji recorded as used.
 */
import { useTranslation } from 'react-i18next';
import { useWindowDimensions } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { type EmojiSpace, EmojiStateActions, selectRecentEmojis } from 'shared/core/modules/emoji';
import { selectCurrentPoolLanguage } from 'shared/core/modules/pool';
import { Sheet, useAnimationContext } from 'shared/uiKit';
import { EmojiSelector } from './EmojiSelector';

/**
 * Also passed as the width of the paper, so a change affects both.
 */
const CONTENT_HEIGHT = 400;
/** By then the sheet is on its way out, and nobody sees the recent emojis change places. */
const RECORD_DELAY_MS = 250;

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
  const recentEmojis = useSelector(selectRecentEmojis(recentEmojiSpace));
  // Both "undetermined" and "entered" count as standing still. In any other state the selector
  // shows its skeleton.
  const { animationState } = useAnimationContext();
  // The caller gets the emoji at once and only the record waits. The timer isn't cleared when the
  // sheet unmounts, so the emoji is still recorded after the sheet has gone.
  const select = (emoji: string) => {
    onEmojiSelected(emoji);
    onClose();
    setTimeout(() => dispatch(EmojiStateActions.used({ emoji, space: recentEmojiSpace })), RECORD_DELAY_MS);
  };
  return (
    <sheet.Paper noSafeAreaBottom width={CONTENT_HEIGHT}>
      <sheet.Header onClose={onClose}>{t('pickAnEmoji')}</sheet.Header>
      <sheet.GrowingContent noPadding height={CONTENT_HEIGHT}>
        <EmojiSelector
          width={width}
          poolLanguage={poolLanguage}
          recentEmojis={recentEmojis}
          isAnimating={animationState !== 'undetermined' && animationState !== 'entered'}
          onEmojiSelected={select}
        />
      </sheet.GrowingContent>
    </sheet.Paper>
  );
}

export const EmojiSelectorSheet = sheet.create<EmojiSelectorSheetProps>(() => EmojiSelectorPaper);
