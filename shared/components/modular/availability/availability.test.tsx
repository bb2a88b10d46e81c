/*
 * Plays through the ways in which a record can reach the phone, or fail to, and checks the verdict
 * after each step. A real store with the reducers of records, pools and schemas feeds the hook,
 * while fake timers stand for the waiting. The delays of the tests add up to the limits in
 * `useModularFolderStatus`, so they have to change together.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { makeModularFolder } from 'shared/core/domain/record/testRecord';
import { makeFolderSchema } from 'shared/core/domain/schema/testSchema';
import {
  ModularFolderStateActions,
  modularFolderReducers,
  OfflineModularFolderStateActions,
  type RoomLoadStatus,
} from 'shared/core/modules/modularFolder';
import { poolReducers } from 'shared/core/modules/pool';
import { OfflineSchemaStateActions, schemaReducers } from 'shared/core/modules/schema';
import { getModularFolderVerdict, useModularFolderStatus } from '.';

const schema = makeFolderSchema([]);
const record = makeModularFolder({ id: 'crack', roomId: 'site', schemaId: schema.id });

/**
 * Starts with the schema in the store but no record, so that the verdict depends on the record and
 * the load status alone.
 */
async function open() {
  const store = configureStore({
    reducer: { modularFolders: modularFolderReducers, pool: poolReducers, schema: schemaReducers },
    middleware: (getDefault) => getDefault({ serializableCheck: false, immutableCheck: false }),
  });
  store.dispatch(OfflineSchemaStateActions.set({ aggregates: { [schema.id]: schema } } as never));
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  const { result } = await renderHook(
    () => getModularFolderVerdict(useModularFolderStatus('site', schema.id, 'crack')),
    { wrapper },
  );
  return {
    result,
    // Records go in before the status, as the status says where the list came from. Called without
    // records, it empties the room.
    receive: (status: RoomLoadStatus, ...records: (typeof record)[]) =>
      act(async () => {
        const aggregates = Object.fromEntries(records.map((one) => [one.id, one]));
        if (records.length > 0) store.dispatch(OfflineModularFolderStateActions.set({ aggregates } as never));
        else store.dispatch(ModularFolderStateActions.emptyRoom({ roomId: 'site' }));
        store.dispatch(ModularFolderStateActions.updateRoomLoadStatus({ roomId: 'site', status }));
      }),
  };
}
const wait = (time: number) => act(async () => jest.advanceTimersByTime(time));

// The waiting starts when the hook mounts, so the timers have to be faked before `open` is called.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test("the phone's own copy is believed only when nothing newer comes for a while", async () => {
  const { result, receive } = await open();
  // The 5000 ms run from the mount, not from the arrival of the phone's copy: 4000 here and 1000
  // below make them full.
  await wait(4000);
  await receive('cache');
  expect(result.current).toBe('loading');
  await wait(1000);
  expect(result.current).toBe('doesNotExist');
  await receive('network', record);
  expect(result.current).toBe('ready');
});

test("the back end's word counts at once, also against a record that is on the screen", async () => {
  const { result, receive } = await open();
  await receive('cache', record);
  expect(result.current).toBe('ready');
  // The record had been there, so the second granted to late records doesn't apply.
  await receive('network');
  expect(result.current).toBe('doesNotExist');
});

test('a record of which the conversation has just told may come after the list that lacks it', async () => {
  const { result, receive } = await open();
  // No time has passed since the mount, so the record may still be on its way.
  await receive('network');
  expect(result.current).toBe('loading');
  await receive('network', record);
  expect(result.current).toBe('ready');

  // A new store and a new mount, so the waiting starts from zero.
  const gone = await open();
  await gone.receive('network');
  await wait(1000);
  expect(gone.result.current).toBe('doesNotExist');
});
