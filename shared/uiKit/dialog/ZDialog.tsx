/*
 * Builds a dialog out of a popup, a padded frame and a scrolling column of title, subtitle,
 * content and actions. ZDialog splits its props: texts and actions go to ZDialogContent, the rest
 * to ZDialogFrame, which passes open and onClose on to ZPopup. Nothing here holds state, so the
 * dialog shows for as long as the owner keeps open true.
 */
import { memo, type ReactNode } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { ActionFooter, type ActionFooterProps } from '../actionFooter';
import { Text } from '../text';
import { Spacing } from '../theme';
import { ZPopup, type ZPopupProps } from './ZPopup';

/** How wide dialogs are on a wide screen. On a phone they take what there is. */
export enum ZDialogSize {
  SMALL = 646,
  MEDIUM = 960,
}

type ZDialogFrameProps = ZPopupProps & {
  size?: ZDialogSize;
  /** Without space around the content. */
  fullScreen?: boolean;
  fullHeight?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
  id?: string;
};

/**
 * Here fullScreen only takes the padding away; it doesn't change the size. containerStyle comes
 * last and so wins over the frame's own styles, the height limit included.
 */
export const ZDialogFrame = ({ open, onClose, children, fullScreen = false, containerStyle }: ZDialogFrameProps) => (
  <ZPopup open={open} onClose={onClose}>
    <View style={[styles.frame, !fullScreen && styles.padding, containerStyle]}>{children}</View>
  </ZPopup>
);

type ZDialogContentProps = {
  title: string;
  subtitle?: string;
  content?: ReactNode;
  /** The first is the main one. */
  actions?: ActionFooterProps['actions'];
  /** Of a wide screen. */
  leftActions?: ActionFooterProps['actions'];
};

/**
 * The footer is inside the scroll view, so in a long dialog the actions come after scrolling down.
 * Taps that a child handles get through while the keyboard is up; otherwise the first tap on an
 * action would merely close the keyboard.
 */
export function ZDialogContent({ title, subtitle, content, actions, leftActions }: ZDialogContentProps) {
  // Without actions there is no footer, whatever leftActions holds. Two empty lists give none
  // either, and then its margin goes too.
  const hasFooter = actions !== undefined && actions.length + (leftActions?.length ?? 0) > 0;
  return (
    <ScrollView style={styles.scroll} bounces={false} overScrollMode="never" keyboardShouldPersistTaps="handled">
      <View style={styles.titleBlock}>
        <Text size="H1" style={styles.title} accessibilityRole="header">
          {title}
        </Text>
      </View>
      {subtitle !== undefined && (
        <Text size="MEDIUM" style={styles.subtitle}>
          {subtitle}
        </Text>
      )}
      <View style={styles.content}>{content}</View>
      {hasFooter && (
        <View style={Boolean(content) && styles.footerBelowContent}>
          <ActionFooter actions={actions} noPadding />
        </View>
      )}
    </ScrollView>
  );
}

/**
 * The frame's children are left out because ZDialog fills the frame itself, from content.
 */
type ZDialogProps = Omit<ZDialogFrameProps, 'children' | 'id'> & ZDialogContentProps;

/** A question with its answers. An answer closes nothing by itself: that is up to the owner. */
export const ZDialog = memo(function ZDialog({
  title,
  subtitle,
  content,
  actions,
  leftActions,
  ...frame
}: ZDialogProps) {
  // memo compares props one by one and shallowly: content or actions created anew in the owner's
  // render make the dialog render again.
  return (
    <ZDialogFrame {...frame}>
      <ZDialogContent title={title} subtitle={subtitle} content={content} actions={actions} leftActions={leftActions} />
    </ZDialogFrame>
  );
});

/**
 * Without growing, the scroll view stays as low as a short text needs; by shrinking, it lets a
 * long one scroll within the frame's greatest height.
 */
const styles = StyleSheet.create({
  frame: { maxHeight: '100%', flexShrink: 1 },
  padding: { padding: Spacing.S24 },
  scroll: { flexGrow: 0, flexShrink: 1 },
  titleBlock: { marginBottom: Spacing.S16 },
  title: { fontFamily: 'Apercu-Bold', textAlign: 'center', marginBottom: Spacing.S16 },
  subtitle: { marginBottom: Spacing.S16 },
  content: { flexGrow: 1 },
  footerBelowContent: { marginTop: Spacing.S32 },
});
