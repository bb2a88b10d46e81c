/*
 * Puts a sheet between a press and its action while records have unsent operations. With none
 * pending guard runs the action at once; otherwise it keeps the values, opens the sheet and leaves
 * the action to the continue button. The count is read from the store all the while, so the sheet
 * and its buttons change as operations are sent. Reaching zero doesn't run the action: that still
 * takes a press.
 */
import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { ModularFolderSelectors, type ModularFolderSlice } from 'shared/core/modules/modularFolder';
import { Button, Spacing } from 'shared/uiKit';
import { NotFullSynchronizedModularFolderSheet } from './NotFullSynchronizedModularFolderSheet';

type CallToActionProps = { isPending: boolean; onContinue: () => void };

function CallToAction({ isPending, onContinue }: CallToActionProps) {
  const { t } = useTranslation();
  const label = isPending ? 'offline.modularFolder.continueAnyway' : 'offline.modularFolder.continue';
  return (
    <View style={styles.buttons}>
      <Button text={t(label)} onPress={onContinue} />
      {/* Whoever wants to wait has nothing to do: the sheet stays, and tells when it's done. */}
      {isPending && <Button variant="SECONDARY" text={t('offline.modularFolder.wait')} />}
    </View>
  );
}

/** Warns before an action for which the back end must know the records as they are on this phone. */
export function useNotPersistedModularFolderWarning<Values extends unknown[]>(
  folderIds: readonly string[],
  action: (...values: Values) => void,
) {
  const { t } = useTranslation();
  // Adds up all the records, so counts of 2, 0 and 1 give 3, and an empty list gives 0 and never
  // warns.
  const pendingOperations = useSelector((state: ModularFolderSlice) =>
    folderIds.reduce((count, id) => count + ModularFolderSelectors.selectModularFolderPendingOperations(id)(state), 0),
  );
  // A ref, as the values are needed only at the later press and nothing drawn depends on them.
  const guarded = useRef<Values>(undefined);
  const { open, close, element } = NotFullSynchronizedModularFolderSheet.use({
    modularFolderPendingOperations: pendingOperations,
    titleSynchronized: t('offline.modularFolder.synchronized'),
    descriptionSynchronized: t('offline.modularFolder.synchronizedContent'),
    titleNotSynchronized: t('offline.modularFolder.notSynchronized'),
    descriptionNotSynchronized:
      folderIds.length === 1
        ? t('offline.modularFolder.versionDiffers')
        : t('offline.modularFolder.pendingOperation', { count: pendingOperations }),
    cta: (
      <CallToAction
        isPending={pendingOperations > 0}
        onContinue={() => {
          // Closes first, because the action may open a sheet of its own.
          close();
          // A guard called without values keeps an empty list, which is truthy, so the action
          // still runs. If no guard has kept anything, the button merely closes the sheet.
          if (guarded.current) action(...guarded.current);
        }}
      />
    ),
  });
  const guard = (...values: Values) => {
    if (pendingOperations === 0) return action(...values);
    guarded.current = values;
    open();
  };
  return { guard, open: () => open(), element };
}

const styles = StyleSheet.create({ buttons: { alignSelf: 'stretch', gap: Spacing.S8 } });
