/*
 * Shows in a sheet whether a record still has operations waiting to be sent. The count comes in as
 * a prop, and picture, title and description all follow from whether it's zero, so an open sheet
 * changes by itself in either direction. On reaching zero the blob turns from blue to green, the
 * tick plays and the phone gives a light tap. The texts and the button area belong to the caller.
 */
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { synchronisation } from 'shared/assets/animations/synchronisation';
import { BlueBlob, GreenBlob } from 'shared/assets/images/blobs';
import { LottieManager } from 'shared/components/lottieManager';
import { HapticService } from 'shared/core/modules/notifications';
import { PixelSize, Sheet, Spacing, Text } from 'shared/uiKit';
import { FadeIn } from 'shared/uiKit/motion';

type SynchronisationProps = {
  modularFolderPendingOperations: number;
  titleSynchronized: string;
  descriptionSynchronized: string;
  titleNotSynchronized: string;
  descriptionNotSynchronized: string;
  /** Below the texts. */
  cta?: ReactNode;
};

const definition = Sheet({ native: 'bottom', web: 'popup' });
/**
 * Both parts come from this definition, and the sheet at the bottom is created from the same one.
 */
const { Paper, Content } = definition;

/** When the tick has sprung up. */
const HAPTIC_DELAY = 450;

/** For people who want nothing to move, too: the tick may not stand there before it's true. */
const waiting = { ...synchronisation, stillFrame: 0 };

function SynchronisationPicture({ isSynchronized }: { isSynchronized: boolean }) {
  // If new operations turn up within the 450 ms, the cleanup cancels the tap, so the phone doesn't
  // confirm something that is no longer true. A sheet that closes early cancels it too.
  useEffect(() => {
    if (!isSynchronized) return;
    const timer = setTimeout(() => HapticService.renderFeedback('info-light').catch(console.error), HAPTIC_DELAY);
    return () => clearTimeout(timer);
  }, [isSynchronized]);
  // The two blobs lie on top of each other and cross-fade. The animation's key changes with the
  // state, so it's mounted anew and plays from its start each time zero is reached, instead of
  // carrying on from where it stood.
  return (
    <View style={styles.picture}>
      <FadeIn visible={!isSynchronized} disableInitialAnimation style={StyleSheet.absoluteFill}>
        <BlueBlob />
      </FadeIn>
      <FadeIn visible={isSynchronized} style={StyleSheet.absoluteFill}>
        <GreenBlob />
      </FadeIn>
      <LottieManager
        key={String(isSynchronized)}
        source={isSynchronized ? synchronisation : waiting}
        loop={false}
        autoPlay={isSynchronized}
        style={styles.animation}
      />
    </View>
  );
}

/**
 * The count matters only as zero or not: 3 and 1 look the same here, and a number in the text has
 * to come from the caller.
 */
function Synchronisation({ modularFolderPendingOperations, cta, ...texts }: SynchronisationProps) {
  const isSynchronized = modularFolderPendingOperations === 0;
  return (
    <Paper withHandle>
      <Content>
        <View style={styles.column}>
          <SynchronisationPicture isSynchronized={isSynchronized} />
          <Text size="TITLE" weight="bold" style={styles.text}>
            {isSynchronized ? texts.titleSynchronized : texts.titleNotSynchronized}
          </Text>
          <Text style={styles.text}>
            {isSynchronized ? texts.descriptionSynchronized : texts.descriptionNotSynchronized}
          </Text>
          {cta}
        </View>
      </Content>
    </Paper>
  );
}

/** Says whether all that was written into a record on this phone has reached the back end, for as long as it's open. */
export const NotFullSynchronizedModularFolderSheet = definition
  .create<SynchronisationProps>(() => Synchronisation)
  .withDefaults({ size: 'SMALL' });

/**
 * The side of the square that both blobs fill; the animation is placed inside it.
 */
const PICTURE_SIZE = 100;

const styles = StyleSheet.create({
  column: { alignItems: 'center', gap: Spacing.S16, paddingBottom: Spacing.S16 },
  picture: { width: PICTURE_SIZE, height: PICTURE_SIZE },
  animation: { position: 'absolute', top: 20, left: 20, width: PICTURE_SIZE - PixelSize.S40 },
  text: { textAlign: 'center' },
});
