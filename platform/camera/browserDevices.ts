import { createListeners } from '../internal/listeners';
import type { CameraDevice, CameraDevices } from './contract';

/** What a browser only says of a camera that is on. */
type Learnt = Pick<CameraDevice, 'hasFlash' | 'supportsFocus'>;

let devices: readonly CameraDevice[] = [];
const learnt = new Map<string, Learnt>();
const listeners = createListeners();

const sides = { user: 'front', environment: 'back' } as const;
const unknownSize = { width: { max: 1920 }, height: { max: 1080 } };

/** The picture is cut to the form that is asked for, in whole steps of it. */
function cut({ width, height }: { width: number; height: number }, long: number, short: number) {
  const step = Math.floor(Math.min(width / long, height / short));
  return { photoWidth: long * step, photoHeight: short * step };
}

function describe(input: MediaDeviceInfo, index: number): CameraDevice {
  const capabilities = { ...unknownSize, ...(input as InputDeviceInfo).getCapabilities?.() };
  const [side] = (capabilities.facingMode ?? []) as (keyof typeof sides)[];
  const [width, height] = [capabilities.width.max ?? 1920, capabilities.height.max ?? 1080];
  const largest = { width: Math.max(width, height), height: Math.min(width, height) };
  return {
    id: input.deviceId,
    name: input.label,
    // A computer's cameras don't say where they look.
    position: side ? sides[side] : index === 0 ? 'back' : 'front',
    formats: [cut(largest, 16, 9), cut(largest, 4, 3)],
    // The picture itself is enlarged: further than this there's nothing left to see.
    minZoom: 1,
    maxZoom: 8,
    neutralZoom: 1,
    hasFlash: false,
    supportsFocus: false,
    ...learnt.get(input.deviceId),
  };
}

async function find(): Promise<void> {
  const inputs = (await navigator.mediaDevices?.enumerateDevices()) ?? [];
  devices = inputs.filter(({ kind }) => kind === 'videoinput').map(describe);
  listeners.notify();
}

export function learnOfCamera(id: string, news: Learnt): void {
  learnt.set(id, news);
  devices = devices.map((device) => (device.id === id ? { ...device, ...news } : device));
  listeners.notify();
}

let isFollowing = false;

export const cameraDevices: CameraDevices = {
  async find() {
    if (!isFollowing) navigator.mediaDevices?.addEventListener('devicechange', () => find().catch(console.error));
    isFollowing = true;
    await find();
  },
  list: () => devices,
  choose: (position) => devices.find((device) => device.position === position),
  subscribe: listeners.add,
};
