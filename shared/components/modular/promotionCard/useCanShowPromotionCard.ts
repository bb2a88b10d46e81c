/*
 * Tells whether a promotion card may be shown, from the current user's age and the dismissals in
 * the store.
 */
import dayjs from 'dayjs';
import { useSelector } from 'react-redux';
import { type PromotionCardVariant, selectPromotionCardDismissedStatus } from 'shared/core/modules/memory';
import { selectCurrentUser } from 'shared/core/modules/user';

/** From then on people know their way about. */
const NEWCOMER_DAYS = 60;

export function useCanShowPromotionCard(variant: PromotionCardVariant): boolean {
  const user = useSelector(selectCurrentUser);
  const isDismissed = useSelector(selectPromotionCardDismissedStatus(variant));
  // The difference drops fractions, so 60 days and 23 hours still pass.
  return user !== undefined && dayjs().diff(user.createdAt, 'day') <= NEWCOMER_DAYS && !isDismissed;
}
