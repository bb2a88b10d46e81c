import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { PoolActions, PoolRoleType, selectCurrentPoolLocation, selectPoolLocations } from 'shared/core/modules/pool';
import { Button } from 'shared/uiKit';

type OtherWorkspaceButtonProps = {
  /** The question comes in every workspace but those that the person is a guest in. */
  onlyAsGuest?: boolean;
};

/** Leads to another workspace, if the person has one: only the present one is closed to them until they have answered. */
export function OtherWorkspaceButton({ onlyAsGuest = false }: OtherWorkspaceButtonProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const present = useSelector(selectCurrentPoolLocation);
  const other = useSelector(selectPoolLocations)?.find(
    ({ poolId, roleType }) => poolId !== present?.poolId && (!onlyAsGuest || roleType === PoolRoleType.EXTERNAL),
  );
  if (!other) return null;
  return <Button variant="QUATERNARY" text={t('back')} onPress={() => dispatch(PoolActions.switchPool(other))} />;
}
