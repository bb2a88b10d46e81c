/*
 * Shows the rooms for a single choice and hands the chosen one to useSendShared, together with the
 * shared details that the route carries. The hook's sendTo is the submit handler, and its isBusy
 * shows as loading on the submit button while files are copied.
 */
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { RoomSelection } from 'shared/components/forward';
import { CarouselStateActions } from 'shared/core/modules/app';
import { ColorStyle } from 'shared/uiKit';
import { keepCovered, type ScreenRecord, useRouteService } from 'src/navigation';
import { leaveShare } from 'src/screens/mediaSender/followShare';
import type { SharedDetails } from './sharedDetails';
import { useSendShared } from './useSendShared';

/** Asks for the room that gets what another app has shared. */
function RoomSelectionForShares() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  // The route has to bring its params: the cast hides that they may be undefined, and
  // useSendShared takes flow and elements out of them at once.
  const { sendTo, isBusy } = useSendShared(useRouteService<SharedDetails>().getParams() as SharedDetails);
  // Photos that somebody was looking at would lie over the rooms.
  useEffect(() => void dispatch(CarouselStateActions.close()), [dispatch]);
  return (
    <View style={styles.screen}>
      <RoomSelection
        headerTitle={t('sendInRoom')}
        onClose={leaveShare}
        withPoolSelection
        isSingleSelection
        minSelection={1}
        submitButtonProps={{ loading: isBusy }}
        handleSubmit={sendTo}
      />
    </View>
  );
}

/**
 * headerShown comes after the spread so that it wins over keepCovered.
 */
export const RoomSelectionScreen: ScreenRecord = {
  Component: RoomSelectionForShares,
  NavigationOptions: { ...keepCovered, headerShown: false },
};

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
