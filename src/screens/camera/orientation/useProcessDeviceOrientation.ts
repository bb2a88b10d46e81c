import { useRef } from 'react';
import type { DeviceOrientation } from 'shared/components/deviceOrientation';

type Processing<Value> = {
  deviceOrientation: DeviceOrientation | undefined;
  processor: (orientation: DeviceOrientation | undefined) => Value | undefined;
  defaultValue: Value;
};

/** What follows from how the phone is held. Where nothing does, the last value stays. */
export function useProcessDeviceOrientation<Value>({ deviceOrientation, processor, defaultValue }: Processing<Value>) {
  const last = useRef(defaultValue);
  last.current = processor(deviceOrientation) ?? last.current;
  return last.current;
}
