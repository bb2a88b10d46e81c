import { type Signal, signal } from '@preact/signals-core';
import { type ComponentType, type Context, createContext, useCallback, useContext, useState } from 'react';
import { useSignalValue } from './signals';

/** Each field is a signal of its own: who reads one hears nothing of the others. */
export type SignalRecord<Fields> = { readonly [Name in keyof Fields]: Signal<Fields[Name]> };
export type SignalContext<Fields> = Context<SignalRecord<Fields> | undefined>;

export const createSignalContext = <Fields,>(): SignalContext<Fields> =>
  createContext<SignalRecord<Fields> | undefined>(undefined);

export function useSafeContext<Value>(context: Context<Value | undefined>): Value {
  const value = useContext(context);
  if (value === undefined) throw new Error('Context was requested but not initialized');
  return value;
}

/** Fields that start unset must be named too: one that isn't there gets no signal. */
export const buildSignalRecord = <Fields extends object>(initial: Fields): SignalRecord<Fields> =>
  Object.fromEntries(Object.entries(initial).map(([name, value]) => [name, signal(value)])) as SignalRecord<Fields>;

/** Gives all that is below the component a record of their own, which lives as long as the component shows. */
export function withSignalContext<Fields extends object, Props extends object>(
  Provider: SignalContext<Fields>,
  initial: Fields,
  Component: ComponentType<Props>,
): ComponentType<Props> {
  return function WithSignalContext(props: Props) {
    const [record] = useState(() => buildSignalRecord(initial));
    return (
      <Provider value={record}>
        <Component {...props} />
      </Provider>
    );
  };
}

/** One field: its value, which redraws the component when it changes, how to set it, and its signal. */
export function useSignalState<Fields, Name extends keyof Fields>(
  context: SignalContext<Fields>,
  name: Name,
): [Fields[Name], (value: Fields[Name]) => void, Signal<Fields[Name]>] {
  const field = useSafeContext(context)[name];
  const set = useCallback(
    (value: Fields[Name]) => {
      field.value = value;
    },
    [field],
  );
  return [useSignalValue(field), set, field];
}
