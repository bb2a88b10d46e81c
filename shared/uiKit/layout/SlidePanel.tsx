/*
 * Draws a panel through a portal and slides it in while `open` is true, over a dimmed screen if
 * asked. The same flag drives the dismissal hook, the monitoring view and both animations. The
 * panel holds no open state of its own: the close button and dismissal call `onClose`, and the
 * parent must then change `open`.
 */
import { type ReactNode, useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { DatadogService } from 'shared/core/runtime/monitoring';
import { DefaultLayoutHeader, HeaderIconButton, HeaderSide } from '../header';
import { useDismissal } from '../hooks';
import type { IconProps } from '../icons';
import { FadeIn, type SlideDirection, SlideIn } from '../motion';
import { Portal } from '../portal';
import { useDismissKeyboardBehind } from '../sheet/useDismissKeyboardBehind';
import { Color, ColorStyle } from '../theme';

type SlidePanelProps = {
  /** Under which monitoring knows it, such as "RoomMembers". */
  name: string;
  open?: boolean;
  onClose?: () => void;
  /** Gives the panel a header with a close button. */
  title?: string;
  closeIcon?: IconProps['name'];
  closeIconId?: string;
  /**
   * Shown only together with a `title`, as are the close icon and its id, because they belong to
   * the header.
   */
  headerRight?: ReactNode;
  direction?: SlideDirection;
  disablePanelAnimation?: boolean;
  zIndex?: number;
  /** Fits the panel to its content, over a dimmed screen. */
  withDimmedBackground?: boolean;
  portalHostname?: string;
  children?: ReactNode;
};

/**
 * "RoomMembers" becomes "Room-Members" and then "room-members". A run of capitals is not split:
 * "URLList" gives "urllist".
 */
const toKebabCase = (name: string) =>
  name
    .replace(/([a-z\d])([A-Z])/g, '$1-$2')
    .replace(/[\s_]+/g, '-')
    .toLowerCase();

/**
 * The cleanup holds the same `view` that was started, so a change of name while open stops the old
 * view before starting the new one. It also runs on closing and on unmounting. A rejected call is
 * logged and does not disturb the panel.
 */
function useMonitoringView(name: string, open: boolean): void {
  useEffect(() => {
    if (!open) return;
    const view = { name, key: toKebabCase(name) };
    DatadogService.startView(view).catch(console.error);
    return () => void DatadogService.stopView(view).catch(console.error);
  }, [name, open]);
}

/**
 * The close button is there even without `onClose`, and pressing it then does nothing. The wrapper
 * keeps the press event from reaching the caller's handler.
 */
function PanelHeader({ title, closeIcon, closeIconId, headerRight, onClose }: Omit<SlidePanelProps, 'name'>) {
  const { t } = useTranslation();
  return (
    <DefaultLayoutHeader
      headerTitle={title}
      headerLeft={
        <HeaderSide>
          <HeaderIconButton
            id={closeIconId}
            icon={closeIcon}
            accessibilityLabel={t('close')}
            onPress={() => onClose?.()}
          />
        </HeaderSide>
      }
      headerRight={headerRight}
    />
  );
}

/** There for as long as the panel is drawn. */
function PanelPage({ isFilling, children }: { isFilling: boolean; children: ReactNode }) {
  useDismissKeyboardBehind();
  return <View style={[styles.panel, isFilling && styles.filling]}>{children}</View>;
}

/** A page that slides over the screen. */
export function SlidePanel({
  name,
  open = false,
  onClose,
  title,
  closeIcon = 'chevron-left',
  closeIconId,
  headerRight,
  direction,
  disablePanelAnimation,
  zIndex,
  withDimmedBackground = false,
  portalHostname,
  children,
}: SlidePanelProps) {
  // Without `onClose` the flag is false even for an open panel, as there would be nothing to call.
  useDismissal(open && onClose !== undefined, () => onClose?.());
  useMonitoringView(name, open);
  // The dimmed layer comes before the panel so that it lies beneath it. `fitContent` and
  // `isFilling` must stay opposites: a panel fitted to its content cannot also stretch to fill the
  // screen.
  return (
    <Portal portalHostname={portalHostname}>
      {withDimmedBackground && (
        <FadeIn visible={open} style={StyleSheet.absoluteFill}>
          <View style={styles.dimmed} />
        </FadeIn>
      )}
      <SlideIn
        visible={open}
        direction={direction}
        disableAnimation={disablePanelAnimation}
        zIndex={zIndex}
        fitContent={withDimmedBackground}
      >
        <PanelPage isFilling={!withDimmedBackground}>
          {title !== undefined && (
            <PanelHeader
              title={title}
              closeIcon={closeIcon}
              closeIconId={closeIconId}
              headerRight={headerRight}
              onClose={onClose}
            />
          )}
          <View style={styles.body}>{children}</View>
        </PanelPage>
      </SlideIn>
    </Portal>
  );
}

/**
 * `body` avoids `flex: 1`, which would set its basis to zero. With the automatic basis it keeps
 * the height of its content in a fitted panel, and still grows or shrinks in a filling one.
 */
const styles = StyleSheet.create({
  dimmed: { ...StyleSheet.absoluteFill, backgroundColor: Color.BLACK, opacity: 0.25 },
  panel: { backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  filling: { flex: 1 },
  body: { flexGrow: 1, flexShrink: 1 },
});
