/*
 * Exercises action sheets, form sheets and overlays on top of a screen that counts the presses
 * reaching it. Each sheet is created once at module level from a component; a story calls its use
 * hook, renders the returned element and opens it from a button. Props can be given to use or to
 * open, and the stubborn story goes further by controlling the open state itself. The counters and
 * texts on the screen make visible what the sheets let through and report back.
 */
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { TextInput, View } from 'react-native';
import {
  ActionSheet,
  ActionSheetContent,
  ActionSheetGroup,
  ActionSheetItem,
  ActionSheetSeparator,
  Button,
  Sheet,
  Text,
  useAnimationContext,
} from 'shared/uiKit';
import { useAndroidBackHandler, useBooleanState } from 'shared/uiKit/hooks';

/** A screen that counts the presses on it and the back presses that reach it. */
function Screen({ children }: { children?: ReactNode }) {
  const [presses, setPresses] = useState(0);
  const [backPresses, setBackPresses] = useState(0);
  // Returning true marks the back press as handled, so it goes no further than this screen. A
  // press that a sheet above takes for itself does not raise the count.
  useAndroidBackHandler(() => {
    setBackPresses((count) => count + 1);
    return true;
  });
  return (
    <View style={{ flex: 1, padding: 16, gap: 16 }}>
      <Text id="presses">{`${presses} presses, ${backPresses} back presses`}</Text>
      <Button id="behind" variant="SECONDARY" text="Behind" onPress={() => setPresses((count) => count + 1)} />
      {children}
    </View>
  );
}

function Menu({ title, onChoice }: { title?: string; onChoice: (label: string) => void }) {
  const { t } = useTranslation();
  // The label is translated but the choice reports the key, so the text on the screen is the same
  // in every language: share, not its translation.
  const choose = (key: string) => ({ label: t(key), onClick: () => onChoice(key) });
  return (
    <ActionSheetContent title={title}>
      <ActionSheetItem icon="check-circle" {...choose('markAsRead')} />
      <ActionSheetItem icon="share-02" {...choose('share')} />
      <ActionSheetItem icon="copy-06" {...choose('copyGeolocation')} loading />
      <ActionSheetItem icon="trash-03" {...choose('removeMessageButton')} destructive />
      <ActionSheetSeparator label={t('moreOptions')} />
      <ActionSheetGroup label={t('moreOptions')}>
        <ActionSheetItem icon="navigation-pointer-01" {...choose('itinerary')} />
        <ActionSheetItem icon="download-01" {...choose('download')} />
      </ActionSheetGroup>
    </ActionSheetContent>
  );
}
/**
 * Declared outside the stories, so the sheet component keeps its identity between renders.
 */
const MessageMenu = ActionSheet().create(() => Menu);

function ActionSheetStory() {
  const [choice, setChoice] = useState('');
  const menu = MessageMenu.use({ onChoice: setChoice });
  // Unlike menu, the orphan has no element placed in the tree below; the story only calls its
  // open.
  const orphan = MessageMenu.useOrphan({ onChoice: setChoice, title: 'Grue à tour' });
  return (
    <Screen>
      <Button id="open" text="Open" onPress={menu.open} />
      <Button id="orphan" text="With a title" onPress={orphan.open} />
      <Text id="choice">{choice}</Text>
      {menu.element}
    </Screen>
  );
}

const popup = Sheet({ native: 'bottom', web: 'popup' });

function Form({ lines, autoFocus, onClose }: { lines: number; autoFocus?: boolean; onClose: () => void }) {
  const { t } = useTranslation();
  // Comes from the sheet around the form, so the hook has to run inside the sheet's content. The
  // state is printed below to make the phases of opening and closing visible.
  const { animationState } = useAnimationContext();
  // The number in front makes each text unique, which matters because the text is also the React
  // key: three lines give "1. …" to "3. …".
  const texts = Array.from({ length: lines }, (_, index) => `${index + 1}. ${t('markAsRead')}`);
  return (
    <popup.Paper>
      <popup.Header onClose={onClose}>{t('history.seeHistory')}</popup.Header>
      <popup.Content>
        <Text id="state" color="FONT_LOW_EMPHASIS">
          {animationState}
        </Text>
        {texts.map((text) => (
          <Text key={text} style={{ paddingVertical: 12 }}>
            {text}
          </Text>
        ))}
        <TextInput
          testID="field"
          placeholder={t('search')}
          autoFocus={autoFocus}
          style={{ height: 48, borderWidth: 1, borderColor: '#CBCBCD', borderRadius: 6, paddingHorizontal: 12 }}
        />
      </popup.Content>
      <popup.Footer>
        <Button variant="SECONDARY" text={t('cancel')} onPress={onClose} style={{ flex: 1 }} />
        <Button text={t('validate')} onPress={onClose} style={{ flex: 1 }} />
      </popup.Footer>
    </popup.Paper>
  );
}
const FormSheet = popup.create(() => Form);

function FormStory() {
  // No props here: each button passes its own to open, so one sheet serves the short, the long and
  // the focused form.
  const form = FormSheet.use();
  return (
    <Screen>
      <TextInput testID="behind-field" placeholder="Behind" style={{ height: 48 }} />
      <Button id="open" text="Open" onPress={() => form.open({ lines: 3 })} />
      <Button id="open-long" text="Long" onPress={() => form.open({ lines: 40 })} />
      <Button id="open-focused" text="Focused" onPress={() => form.open({ lines: 1, autoFocus: true })} />
      {form.element}
    </Screen>
  );
}

/** An owner that refuses to close until the second time, and one that opens again while closing. */
function StubbornStory() {
  // The owner decides: the sheet is told through the open prop and can only ask, by calling
  // onClose.
  const [isOpen, open, close] = useBooleanState();
  const [requests, setRequests] = useState(0);
  const [timesClosed, setTimesClosed] = useState(0);
  const stubborn = FormSheet.use({
    lines: 3,
    open: isOpen,
    // Uses the count from the render that made this handler. The first request sees 0 and is
    // refused, the second sees 1 and closes. The count is not reset, so after opening again the
    // first request is enough.
    onClose: () => {
      setRequests((count) => count + 1);
      if (requests > 0) close();
    },
    // Counted separately from the requests, since a refused request does not close anything.
    onClosed: () => setTimesClosed((count) => count + 1),
  });
  // Opens, starts closing after 600 ms and opens again 150 ms later, which falls into the closing
  // animation if that takes longer than 150 ms. Both timers call the state setters directly and so
  // go round the refusal in onClose.
  const reopen = () => {
    open();
    setTimeout(close, 600);
    setTimeout(open, 750);
  };
  return (
    <Screen>
      <Text id="requests">{`${requests} requests, closed ${timesClosed} times`}</Text>
      <Button id="open" text="Open" onPress={open} />
      <Button id="reopen" text="Open again while closing" onPress={reopen} />
      {stubborn.element}
    </Screen>
  );
}

/**
 * The default key sets one variant without naming a platform.
 */
const overlay = Sheet({ default: 'overlay' });

const Page = ({ title, onClose }: { title: string; onClose: () => void }) => (
  <overlay.Paper>
    <overlay.Header onClose={onClose}>{title}</overlay.Header>
    <overlay.Content>
      <Text style={{ padding: 16 }}>Over everything</Text>
    </overlay.Content>
  </overlay.Paper>
);
const PageSheet = overlay.create(() => Page);

function OverlayStory() {
  // The long title is there from the start, so the header has to fit it beside its close control.
  const page = PageSheet.use({ title: 'Plan of level 3 with the staircase and the lift shaft' });
  // With submitBehavior set to submit, the Enter key sends the event without blurring the field,
  // so the overlay opens while the field behind it still has the focus.
  return (
    <Screen>
      <TextInput accessibilityLabel="Behind" onSubmitEditing={() => page.open()} submitBehavior="submit" />
      <Button id="open" text="Open" onPress={page.open} />
      {page.element}
    </Screen>
  );
}

export const stories = {
  'action-sheet': ActionSheetStory,
  form: FormStory,
  stubborn: StubbornStory,
  overlay: OverlayStory,
};
