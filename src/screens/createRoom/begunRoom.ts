import { tabs } from 'platform/tabs';
import { createContext, use, useCallback, useEffect, useRef, useState } from 'react';
import type { Geolocation } from 'shared/core/domain/geolocation';
import type { ModularRecordProperties } from 'shared/core/domain/record';
import { useBegun } from 'shared/core/modules/draft';
import type { RoomAttempt } from 'shared/core/modules/room';
import { useRawNavigation } from 'src/navigation';
import type { CreateRoomPanelEnum } from './steps';

/** What somebody has said of a new room so far. */
export type BegunRoom = {
  name?: string;
  emoji?: string;
  /** With which it begins. */
  labelIds?: readonly string[];
  /** The app may end before it's known whether they have made the room. */
  attempts?: readonly RoomAttempt[];
  /** Once the room is there. */
  roomId?: string;
  step?: CreateRoomPanelEnum;
  /** Found on the map, and not confirmed yet. */
  place?: Geolocation;
  /** Chosen, and not added yet. */
  userIds?: readonly string[];
  update?: ModularRecordProperties;
  schemaTemplateIds?: readonly string[];
};

type Notes = { begun: BegunRoom; note(part: BegunRoom, isUrgent?: boolean): void };

export const getBegunRoomId = (poolId?: string) => `new room ${poolId}`;

/**
 * Keeps what is said of the new room until its maker closes it. Who comes back after the app had ended finds it, or after a
 * notification has led away.
 */
export function useBegunRoom(poolId: string | undefined, isReturn: boolean, labelIds?: readonly string[]): Notes {
  const id = getBegunRoomId(poolId);
  const { begun: kept = {}, keep } = useBegun<BegunRoom>(id);
  const [begun] = useState<BegunRoom>(isReturn ? kept : { labelIds });
  const latest = useRef<BegunRoom | undefined>(begun);
  const navigation = useRawNavigation();
  useEffect(() => {
    tabs.claim(id).catch(console.error);
  }, [id]);
  useEffect(
    () =>
      navigation.addListener('beforeRemove', () => {
        // From a conversation that lies over it one goes home, and the screen goes along.
        if (!navigation.isFocused()) return;
        latest.current = undefined;
        keep();
        tabs.release(id);
      }),
    [navigation, keep, id],
  );
  const note = useCallback(
    (part: BegunRoom, isUrgent = false) => {
      if (!latest.current) return;
      latest.current = { ...latest.current, ...part };
      keep(latest.current, isUrgent);
    },
    [keep],
  );
  return { begun, note };
}

export const BegunRoomContext = createContext<Notes>({ begun: {}, note() {} });

/** A state of one of the steps that outlives the app. */
export function useBegunState<Part extends keyof BegunRoom, Initial extends BegunRoom[Part]>(
  part: Part,
  initial: Initial,
) {
  const { begun, note } = use(BegunRoomContext);
  const [value, setValue] = useState<NonNullable<BegunRoom[Part]> | Initial>(() => begun[part] ?? initial);
  useEffect(() => note({ [part]: value }), [part, value, note]);
  return [value, setValue] as const;
}
