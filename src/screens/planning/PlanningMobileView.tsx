/*
 * Lists the user's own assignations by day and keeps them up to date while it is mounted. The
 * subscription hook asks for the data, the selectors read what has arrived in the store, and
 * useSections turns it into the sections of the list. Until the first data are there a skeleton
 * shows, and an empty state if nothing is left to show.
 */
import { useEffect, useState } from 'react';
import { SectionList, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import {
  AssignationDetailsActions,
  AssignationDetailsSelectors,
  type DayAssignationDetails,
  injectPlanning,
  PlanningDateUtils,
} from 'shared/core/modules/planning';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { selectCurrentUserId } from 'shared/core/modules/user';
import { EmptyState, FadeIn, Spacing, Text } from 'shared/uiKit';
import { useSafeAreaInsets, useToday } from 'shared/uiKit/hooks';
import { DayAssignationDetailsItem } from './DayAssignationDetailsItem';
import { DayAssignationsSkeleton } from './DayAssignationsSkeleton';
import { PlanningDateFormatter } from './PlanningDateFormatter';

// Runs on import, before anything here renders, so that the selectors below find the planning in
// the store.
injectPlanning();

/** Keeps the user's assignations in the workspace live while the view is there. */
function useSubscribeToOwnAssignations(): void {
  const dispatch = useDispatch();
  const poolId = useSelector(selectCurrentPoolId);
  const userId = useSelector(selectCurrentUserId);
  // Kept in state because a new Date on each render would be a new dependency, and the effect
  // would unsubscribe and subscribe every time.
  const [start] = useState(() => PlanningDateUtils.startOfDay(new Date()));
  useEffect(() => {
    // Nothing to subscribe to until both ids are known. The effect runs again when they are.
    if (!poolId || !userId) return;
    dispatch(AssignationDetailsActions.subscribeToUser({ poolId, userId, start }));
    // Runs on unmount and before a subscription with other ids. It still holds the old ids, so it
    // is the old subscription that ends.
    return () => void dispatch(AssignationDetailsActions.unsubscribeFromUser({ poolId, userId }));
  }, [dispatch, poolId, userId, start]);
}

type Section = { day: Date; data: readonly DayAssignationDetails[] };

/** A list that stays open overnight begins with the new day. */
function useSections(): Section[] {
  // The subscription keeps the start it had on opening, so yesterday may still be in the store
  // after midnight. It is left out here instead.
  const today = useToday();
  const days = useSelector(AssignationDetailsSelectors.selectDayByDay);
  // The first assignation gives the section its day, so all of one group must share it. An empty
  // group has no first one and yields no section.
  return days.flatMap((data) => (data[0] && data[0].day.getTime() >= today ? { day: data[0].day, data } : []));
}

/**
 * The day is part of the key, so that the same id under two days still makes two keys.
 */
const dayAssignationDetailsKeyExtractor = ({ day, id }: DayAssignationDetails) => `${day.getTime()}-${id}`;

const renderDay = ({ section }: { section: Section }) => (
  <Text weight="bold" accessibilityRole="header" style={styles.day}>
    {PlanningDateFormatter.formatMobileViewDay(section.day)}
  </Text>
);

const renderAssignation = ({ item }: { item: DayAssignationDetails }) => (
  <DayAssignationDetailsItem dayAssignationDetails={item} style={styles.item} />
);

const Spacer = () => <View style={styles.spacer} />;

/** Day by day what the user is to do, from today on. */
export function PlanningMobileView() {
  useSubscribeToOwnAssignations();
  const isFetched = useSelector(AssignationDetailsSelectors.selectFetched);
  const sections = useSections();
  const { bottom } = useSafeAreaInsets();
  // Has to come before the check for no sections, or the empty state would show while the data are
  // still on their way. It also has to stay below the hooks, which must run on every render.
  if (!isFetched) return <DayAssignationsSkeleton />;
  if (sections.length === 0) {
    return (
      <View style={styles.empty}>
        <EmptyState type="planning" />
      </View>
    );
  }
  // `paddingBottom` replaces the general padding at the bottom, so only the safe area counts
  // there. The spacer after the last section adds some room of its own.
  return (
    <FadeIn visible style={styles.fill}>
      <SectionList
        sections={sections}
        keyExtractor={dayAssignationDetailsKeyExtractor}
        renderSectionHeader={renderDay}
        renderItem={renderAssignation}
        renderSectionFooter={Spacer}
        stickySectionHeadersEnabled={false}
        style={styles.fill}
        contentContainerStyle={{ padding: Spacing.S16, paddingBottom: bottom }}
      />
    </FadeIn>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  day: { marginBottom: Spacing.S12 },
  item: { marginBottom: Spacing.S8 },
  spacer: { height: Spacing.S16 },
});
