import { addEventListener, NetInfoStateType } from '@react-native-community/netinfo';
import type { Reachability } from './contract';
import { watchReachability } from './watchReachability';

export type * from './contract';

export const reachability: Reachability = watchReachability((listener) =>
  addEventListener(({ type, details }) =>
    listener((type === NetInfoStateType.cellular && details.cellularGeneration) || undefined),
  ),
);
