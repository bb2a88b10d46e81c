/*
 * Shows the details of one assignation in a sheet: its name, its address, the way there and its
 * conversation. DayAssignation picks the newest details from the store and passes them to
 * RoomDetails, which is drawn only if there is a room.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { openItinerary } from 'shared/components/place';
import { type DayAssignationDetails, OfflineAssignationDetailsSelectors } from 'shared/core/modules/planning';
import { selectCurrentContextAtLeastAdmin } from 'shared/core/modules/user';
import { formatAddress } from 'shared/core/runtime/helpers';
import { Button, Icon, Sheet, Spacing, Text } from 'shared/uiKit';
import { useNavigationService } from 'src/navigation';
import { AssignationEmoji } from './AssignationEmoji';

/**
 * Made once for the module, because the paper drawn below and the exported sheet have to belong to
 * the same definition.
 */
const sheet = Sheet({ native: 'bottom', web: 'popup' });

type DayAssignationDetailsSheetProps = { dayAssignationDetails: DayAssignationDetails };

function DayAssignation({ dayAssignationDetails, onClose }: DayAssignationDetailsSheetProps & { onClose: () => void }) {
  // Only the id is taken from the prop for the lookup. The rest of the prop serves when the store
  // has nothing under that id.
  const { id } = dayAssignationDetails;
  // What was taken off the planning stays to be read.
  const latest = useSelector(OfflineAssignationDetailsSelectors.select(id)) ?? dayAssignationDetails;
  // Read from `latest`, not from the prop, so a change of name or room shows while the sheet is
  // open.
  const { emoji, activityName, roomId } = latest;
  // Without a room, the emoji and the name are all there is to see. `roomId` is passed again after
  // the spread because the check has narrowed it to a string there, which the type of `latest`
  // doesn't tell.
  return (
    <sheet.Paper withHandle>
      <View style={styles.content}>
        <View style={styles.line}>
          <AssignationEmoji emoji={emoji} />
          <Text size="TITLE" weight="bold" style={styles.text}>
            {activityName}
          </Text>
        </View>
        {roomId && <RoomDetails {...latest} roomId={roomId} onClose={onClose} />}
      </View>
    </sheet.Paper>
  );
}

type RoomDetailsProps = Pick<DayAssignationDetails, 'geolocation' | 'hasAccessToRoom'> & {
  roomId: string;
  onClose: () => void;
};

/**
 * The address and the conversation don't depend on each other: a room without a geolocation can
 * still be opened, and one that the user may not open still shows the way.
 */
function RoomDetails({ roomId, geolocation, hasAccessToRoom, onClose }: RoomDetailsProps) {
  const { t } = useTranslation();
  const navigationService = useNavigationService();
  // An administrator gets the button to the conversation even where `hasAccessToRoom` is false.
  const isAdministrator = useSelector(selectCurrentContextAtLeastAdmin);
  // Without a geolocation, the line turns pale, a text stands in for the address and the itinerary
  // button is disabled. The check in its onPress also tells the compiler that the coordinates
  // exist.
  const color = geolocation ? 'FONT_HIGH_EMPHASIS' : 'FONT_LOW_EMPHASIS';
  const viewRoom = () => {
    // The back option names the planning, so that the conversation knows which route the user came
    // from.
    navigationService.navigate('Conversation', { roomId, backOptions: { routeName: 'PlanningMobileView' } });
    // Navigating and closing are separate steps: this call is what asks the sheet to close.
    onClose();
  };
  return (
    <>
      <View style={styles.line}>
        <Icon name="map-04" color={color} style={styles.icon} />
        <Text color={color} style={styles.text}>
          {geolocation ? formatAddress(geolocation) : t('planning.mobileView.noGeolocation')}
        </Text>
      </View>
      <Button
        icon="navigation-pointer-01"
        text={t('itinerary')}
        disabled={!geolocation}
        onPress={() => geolocation && openItinerary(geolocation.coords, { source: 'planning_mobile_view' })}
      />
      {(hasAccessToRoom || isAdministrator) && (
        <Button variant="SECONDARY" text={t('planning.mobileView.viewRoom')} onPress={viewRoom} />
      )}
    </>
  );
}

/** Where the work is, how to get there, and the way to its conversation. */
export const DayAssignationDetailsSheet = sheet.create<DayAssignationDetailsSheetProps>(() => DayAssignation);

const styles = StyleSheet.create({
  content: { gap: Spacing.S16, paddingHorizontal: Spacing.S16, paddingBottom: Spacing.S16 },
  line: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S12 },
  /** Below the middle of the emoji. */
  icon: { marginHorizontal: Spacing.S4 },
  text: { flex: 1 },
});
