/*
 * Shows a checkbox whose value is written only after a question has been confirmed. A press stores
 * the strategy that fits the box, the lock and the user's rights, and the guard opens for as long
 * as one is stored. Confirming clears it and writes the value that belongs to it. The fitting
 * strategy is worked out anew on each render, so an open question is dropped once it no longer
 * applies.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { trackEvent } from 'shared/core/runtime/analytics';
import { ColorStyle, Icon, PixelSize, Pressable, Radius, resolveColor } from 'shared/uiKit';
import { useMeshContext } from 'shared/uiKit/hooks';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { ModularDisplayExtendedRequirementsContext } from '../../context';
import type { ModularEditorProps } from '../types';
import { CheckboxGuard } from './CheckboxGuard';
import { type CheckboxGuardStrategy, getAppropriateCheckboxGuardStrategy } from './guardStrategy';

/** What is written when people confirm what they were asked. */
const confirmedValues: { readonly [Strategy in CheckboxGuardStrategy]?: boolean } = {
  checkConfirmation: true,
  uncheckConfirmation: false,
  lockConfirmation: true,
  unlockConfirmation: false,
};

/**
 * Unchecked boxes look alike. The colour tells a locking box from an ordinary one only once it is
 * checked.
 */
const getBackground = (isChecked: boolean, isLockingSection: boolean) => {
  if (!isChecked) return ColorStyle.BACKGROUND_STANDARD;
  return resolveColor(isLockingSection ? 'YELLOW_EARTH' : 'GREEN_LAGOON');
};

/** A box to check. Some lock the answers of their section and of all sections in it. */
export function CheckboxEditor({ editor, column, testID }: ModularEditorProps<'checkbox'>) {
  const { label, disabled, value, setValue, sectionLockInfo } = editor;
  const { isLocked, isCurrentUserAuthorizedToUnlock, highestLockedSectionKey, section } = sectionLockInfo;
  const recordType = useMeshContext(ModularDisplayExtendedRequirementsContext, (context) => context.recordType);
  const isLockingSection = column.isLockingSection ?? false;
  const isChecked = Boolean(value);
  // What has locked the section can also open it again.
  const isPressable = !disabled && (!isLocked || (isLockingSection && value === true));
  // Undefined for a box that can't be pressed, so an open question also closes when the box
  // becomes disabled or another box locks its section.
  const appropriate = isPressable
    ? getAppropriateCheckboxGuardStrategy(
        isLockingSection,
        isChecked,
        isCurrentUserAuthorizedToUnlock,
        highestLockedSectionKey,
        section.key,
      )
    : undefined;

  // Resetting it during render, as below, makes React render again at once with the new state,
  // before the outdated one is committed.
  const [strategy, setStrategy] = useState<CheckboxGuardStrategy>();
  // A colleague may check the box or lock the section meanwhile: then the question is no longer the right one.
  if (strategy && strategy !== appropriate) setStrategy(undefined);

  function press(): void {
    // Counts the attempt before the guard has answered, so presses that end in a refusal are
    // included.
    if (isLockingSection && isChecked) trackEvent({ eventName: 'Tried To Unlock A Section', source: 'table' });
    setStrategy(appropriate);
  }
  function confirm(): void {
    // The second tap of a hasty finger confirms nothing.
    if (!strategy) return;
    // Cleared before the write, so that the sheet closes whether or not there is a setter.
    setStrategy(undefined);
    // For lockConfirmation this writes true, for unlockConfirmation false. Strategies that only
    // explain a refusal have no entry, and the guard gives their contents no onConfirm. For a
    // column that can't be updated there is no setter, and nothing is written.
    setValue?.(confirmedValues[strategy]);
  }
  return (
    <View style={styles.cell}>
      <Pressable
        id={`${testID}-${column.key}`}
        accessibilityRole="checkbox"
        accessibilityLabel={label}
        aria-checked={isChecked}
        disabled={!isPressable}
        style={dimmedWhilePressed([styles.button, { backgroundColor: getBackground(isChecked, isLockingSection) }])}
        onPress={press}
      >
        <Icon name={isLockingSection ? 'lock-01' : 'check'} color={isChecked ? 'WHITE' : 'FONT_LOW_EMPHASIS'} />
      </Pressable>
      <CheckboxGuard
        strategy={strategy}
        sectionLockInfo={sectionLockInfo}
        columnName={label}
        isInRoom={recordType === 'room'}
        onConfirm={confirm}
        onClose={() => setStrategy(undefined)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  cell: { alignItems: 'center' },
  button: {
    width: PixelSize.S56,
    height: PixelSize.S56,
    borderRadius: Radius.MAXIMUM,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
