/*
 * Shows the creation flow in a panel that slides up. The outer component opens the panel and
 * supplies the context for the answers; the inner one asks useCreatePoolFlow for the current step
 * and lays out its parts. The inner one must stay inside the provider, because the flow reads its
 * answers there. onClose serves the panel, the header's button and the flow's last step alike.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import {
  Button,
  DefaultLayoutHeader,
  HeaderIconButton,
  HeaderSide,
  KeyboardAvoidingView,
  SlidePanel,
  Spacing,
  Stepper,
  Text,
  Transition,
} from 'shared/uiKit';
import { useMaxSafeAreaInsets } from 'shared/uiKit/hooks';
import { CreatePoolFlowContextProvider } from './CreatePoolFlowContext';
import { useCreatePoolFlow } from './useCreatePoolFlow';

function CreatePoolFlowSlidePanelContent({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation();
  const { top, bottom } = useMaxSafeAreaInsets({ bottom: Spacing.S16 });
  const { stepId, stepElements } = useCreatePoolFlow({ closeHost: onClose });
  // Parts that a step leaves out aren't drawn. The loading step sets shouldPreventClose and so
  // loses the header with its close button; a spacer as high as the top inset takes its place.
  const { title, stepper, content, button, shouldPreventClose = false } = stepElements;
  return (
    <KeyboardAvoidingView style={[styles.panel, { paddingBottom: bottom }]}>
      {shouldPreventClose ? (
        <View style={{ height: top }} />
      ) : (
        <DefaultLayoutHeader
          noDivider
          headerTitle={t('addPool.createPool')}
          headerLeft={
            <HeaderSide>
              <HeaderIconButton icon="x-close" accessibilityLabel={t('close')} onPress={onClose} />
            </HeaderSide>
          }
        />
      )}
      <View style={styles.stepper}>{stepper && <Stepper {...stepper} />}</View>
      <Transition identifier={stepId}>
        <View style={styles.body}>
          {title !== undefined && (
            <Text size="H1" weight="bold" accessibilityRole="header">
              {title}
            </Text>
          )}
          <View style={styles.content}>{content}</View>
        </View>
      </Transition>
      {button && (
        <View style={styles.footer}>
          <Button {...button} />
        </View>
      )}
    </KeyboardAvoidingView>
  );
}

type CreatePoolFlowSlidePanelProps = { open: boolean; onClose: () => void };

/** Creates a further workspace without leaving the current one. It begins anew each time it opens. */
export const CreatePoolFlowSlidePanel = ({ open, onClose }: CreatePoolFlowSlidePanelProps) => (
  <SlidePanel name="createPoolFlowSlidePanel" direction="up" open={open} onClose={onClose}>
    <CreatePoolFlowContextProvider>
      <CreatePoolFlowSlidePanelContent onClose={onClose} />
    </CreatePoolFlowContextProvider>
  </SlidePanel>
);

/**
 * The stepper's row has a fixed height, so nothing below it moves on steps without one. body and
 * content fill the rest, which gives the company size list the definite height it needs.
 */
const styles = StyleSheet.create({
  panel: { flex: 1 },
  stepper: { flexDirection: 'row', height: Spacing.S16, paddingHorizontal: Spacing.S16 },
  body: { flex: 1, gap: Spacing.S12, paddingTop: Spacing.S8, paddingHorizontal: Spacing.S16 },
  content: { flex: 1 },
  footer: { paddingTop: Spacing.S12, paddingHorizontal: Spacing.S16 },
});
