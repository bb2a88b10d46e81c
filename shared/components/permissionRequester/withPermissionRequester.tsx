/*
 * Swaps a component for an explainer as long as its permission is missing. The status hook drives
 * the choice: a preloader before the first answer, then the component or the explainer. As the
 * hook reads again when the app returns or asks, the swap happens by itself.
 */
import { type ComponentType, useEffect } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { trackEvent } from 'shared/core/runtime/analytics';
import { type PermissionStatus, Permissions, type PermissionType } from 'shared/core/runtime/permissions';
import { Preloader } from 'shared/uiKit';
import { PermissionRequester } from './PermissionRequester';
import { usePermissionStatusOf } from './usePermissionStatusOf';

type ExplainerProps = { type: PermissionType; status: PermissionStatus; from: string; style?: StyleProp<ViewStyle> };

function Explainer({ type, status, from, style }: ExplainerProps) {
  useEffect(() => {
    trackEvent({ eventName: 'Permission Explainer Displayed', type, current_status: status, from });
  });
  return (
    <View style={style}>
      <PermissionRequester type={type} />
    </View>
  );
}

/** The component, with the explainer of the permission in its place until that is granted. */
export function withPermissionRequester<Props extends object>(
  Component: ComponentType<Props>,
  type: PermissionType,
  from: string,
  style?: StyleProp<ViewStyle>,
): ComponentType<Props> {
  // Each call makes a new component type, so wrap once at module level: wrapping during a render
  // would remount the component and lose its state.
  return function WithPermission(props: Props) {
    const status = usePermissionStatusOf(type);
    // Undefined means not yet known, which differs from denied: the explainer would otherwise
    // flash up for people who have granted the permission.
    if (status === undefined) return <Preloader absoluteFill transparent />;
    if (Permissions.convertStatusToBoolean(status)) return <Component {...props} />;
    return <Explainer type={type} status={status} from={from} style={style} />;
  };
}
