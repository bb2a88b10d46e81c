/*
 * Shows a button that clears the current pool's filters with one dispatch and says in its text how
 * many are active.
 */
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { FilterStateActions, selectActiveFiltersCountAndText } from 'shared/core/modules/filter';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { Button } from 'shared/uiKit';

/** Back to all rooms, for who wonders where the others are. The search ends too. */
export function ResetRoomFiltersButton() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const poolId = useSelector(selectCurrentPoolId);
  const { activeFiltersCount } = useSelector(selectActiveFiltersCountAndText(poolId));
  // This return has to stay below the hooks, which React needs in the same order at every render.
  // With a count of 0 nothing is drawn.
  if (!poolId || activeFiltersCount === 0) return null;
  return (
    <Button
      variant="QUATERNARY"
      size="SMALL"
      alignContent="left"
      icon="trash-01"
      text={t('roomFilters.resetFilters', { count: activeFiltersCount })}
      onPress={() => dispatch(FilterStateActions.resetFilters({ poolId }))}
    />
  );
}
