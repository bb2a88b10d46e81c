/*
 * Lays out headers, boxes and loaders on one static screen, and sliding panels on another. The
 * first screen varies the title and side content of the header from short to long. The second
 * opens three panels from buttons, each driven by its own boolean state, so one can lie above
 * another.
 */
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import {
  ActionGroup,
  Box,
  Button,
  DefaultLayoutHeader,
  HeaderIconButton,
  HeaderIconButtonWithDot,
  HeaderSide,
  Icon,
  Preloader,
  SlidePanel,
  Text,
  ZInput,
} from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';

function Headers() {
  const { t } = useTranslation();
  // One element used in several headers. An element is only a description, so React mounts a
  // separate button at each place.
  const back = <HeaderIconButton icon="chevron-left" accessibilityLabel={t('close')} />;
  // Shared by headers with a short title, a long title, a left-aligned header and one with custom
  // left content, so the room left beside the same two icons can be compared.
  const tools = (
    <HeaderSide>
      <HeaderIconButton icon="search-md" accessibilityLabel={t('search')} />
      <HeaderIconButtonWithDot icon="bell-04" accessibilityLabel={t('menu')} hasPendingNotif />
    </HeaderSide>
  );
  return (
    <View style={{ gap: 16, backgroundColor: '#F3F3F7', flex: 1 }}>
      <DefaultLayoutHeader disableSafeAreaBehavior headerTitle={t('history.seeHistory')} headerLeft={back} />
      <DefaultLayoutHeader disableSafeAreaBehavior headerTitle="Bâtiment B" headerLeft={back} headerRight={tools} />
      <DefaultLayoutHeader
        disableSafeAreaBehavior
        headerTitle="Réhabilitation du groupe scolaire Jean-Jaurès"
        headerLeft={back}
        headerRight={tools}
      />
      <DefaultLayoutHeader
        disableSafeAreaBehavior
        headerTitle={t('settings')}
        headerLeft={back}
        headerRight={<Button size="SMALL" variant="QUATERNARY" text={t('save')} />}
      />
      <DefaultLayoutHeader
        disableSafeAreaBehavior
        centerHeader={false}
        header={<Text weight="bold">Left</Text>}
        headerRight={tools}
      />
      <DefaultLayoutHeader disableSafeAreaBehavior headerLeft={<Text size="H1">Zelfor</Text>} headerRight={tools} />
      <Box bg="WHITE" ph="S16" pv="S12" gap="S8" bb bt>
        <Box row items="center" gap="S8">
          <Icon name="marker-pin-01" color="BLUE_ZELFOR" />
          <Text>A box of rows</Text>
        </Box>
        <ActionGroup
          actions={[
            { icon: 'edit-02', text: t('edit') },
            { icon: 'trash-01', text: t('removeMessageButton') },
          ]}
        />
      </Box>
      <View style={{ height: 80 }}>
        <Text>Covered, yet pressable</Text>
        <Preloader absoluteFill />
      </View>
      <Preloader />
    </View>
  );
}

/**
 * The panels stay in the tree the whole time and are told through open whether to show. Each
 * onClose must set its own state to false, or the panel would still be told to be open.
 */
function Panels() {
  const { t } = useTranslation();
  // Closing the panel above leaves this state alone, so the page is still open underneath.
  const [isPageOpen, openPage, closePage] = useBooleanState();
  // Set from two places: the button on the screen and the one inside the page panel. Both open the
  // same panel, once over the bare screen and once over the page. The save button in its header
  // closes it through the same closeRising as onClose.
  const [isRisingOpen, openRising, closeRising] = useBooleanState();
  // This panel gets neither a title nor a close icon, only a dimmed background and a single padded
  // text as its content.
  const [isFittedOpen, openFitted, closeFitted] = useBooleanState();
  return (
    <View style={{ padding: 16, gap: 16 }}>
      <Button id="page" text="Page" onPress={openPage} />
      <Button id="rising" text="Rising" onPress={openRising} />
      <Button id="fitted" text="Fitted" onPress={openFitted} />
      <SlidePanel name="PageStory" title={t('history.seeHistory')} open={isPageOpen} onClose={closePage}>
        <View style={{ padding: 16, gap: 16 }}>
          <Text>Page</Text>
          <Button id="above" text="Another above" onPress={openRising} />
        </View>
      </SlidePanel>
      <SlidePanel
        name="RisingStory"
        title={t('edit')}
        direction="up"
        closeIcon="x-close"
        open={isRisingOpen}
        onClose={closeRising}
        headerRight={<Button size="SMALL" variant="QUATERNARY" text={t('save')} onPress={closeRising} />}
      >
        <View style={{ padding: 16, gap: 16 }}>
          <Text>Rising</Text>
          <ZInput label={t('search')} autoFocus nativeID="rising-field" />
        </View>
      </SlidePanel>
      <SlidePanel name="FittedStory" direction="up" withDimmedBackground open={isFittedOpen} onClose={closeFitted}>
        <Text style={{ padding: 32 }}>Fitted</Text>
      </SlidePanel>
    </View>
  );
}

export const stories = { headers: Headers, panels: Panels };
