/*
 * Wraps the explainer in a sheet and ties it to one queued request. The phone's answer resolves
 * the request and, if it grants the permission, closes the sheet too. However the sheet ends, its
 * unmounting reports that it has gone.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { type PermissionStatus, Permissions } from 'shared/core/runtime/permissions';
import { Sheet, Spacing } from 'shared/uiKit';
import { useLatest } from 'shared/uiKit/hooks';
import { PermissionRequester } from './PermissionRequester';
import type { PermissionRequest } from './permissionQueue';

type PermissionRequesterSheetProps = {
  permissionRequest: PermissionRequest;
  onClose: () => void;
  /** Nothing of the sheet is left, however early it was closed. */
  onGone: () => void;
};

const definition = Sheet({ native: 'bottom', web: 'popup' });
const { Paper, Content } = definition;

function PermissionSheet({ permissionRequest, onClose, onGone }: PermissionRequesterSheetProps) {
  const { type, promiseResolver } = permissionRequest;
  const latest = useLatest(onGone);
  // Reads the callback at unmount through the ref, because the owner passes a new one when the
  // status changes.
  useEffect(() => () => latest.current(), [latest]);
  const followAnswer = async (answer: Promise<PermissionStatus>) => {
    const result = await answer;
    // A refusal leaves the sheet open, with the footer showing what can still be done, while the
    // request gets its answer already.
    if (Permissions.convertStatusToBoolean(result)) onClose();
    promiseResolver(result);
  };
  return (
    <Paper withHandle noSafeAreaBottom>
      <Content>
        <View style={styles.content}>
          <PermissionRequester type={type} onRequestPromise={followAnswer} onDecline={onClose} />
        </View>
      </Content>
    </Paper>
  );
}

export const PermissionRequesterSheet = definition.create(() => PermissionSheet).withDefaults({ size: 'SMALL' });

const styles = StyleSheet.create({ content: { marginTop: Spacing.S16 } });
