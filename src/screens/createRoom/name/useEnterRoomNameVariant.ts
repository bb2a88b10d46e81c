import { useSelector } from 'react-redux';
import { selectFeatureFlag } from 'shared/core/modules/featureFlag';

const variants = ['name-with-tip', 'name-and-emoji-with-tip', 'name-only'] as const;

export type EnterRoomNameVariant = (typeof variants)[number];

/** Which of the forms asks for the name. The first, unless it is another one. */
export function useEnterRoomNameVariant(): EnterRoomNameVariant {
  const flag = useSelector(selectFeatureFlag('ENTER_ROOM_NAME_VARIANT'));
  return variants.find((variant) => variant === flag) ?? variants[0];
}
