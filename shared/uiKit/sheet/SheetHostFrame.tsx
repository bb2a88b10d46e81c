import { type ComponentType, useState } from 'react';
import { Portal } from '../portal';
import type { SheetHostProps } from './types';

export type MountedHostProps = SheetHostProps & {
  /** Nothing of it is left on the screen. */
  onGone: () => void;
};

type SheetHostFrameProps = SheetHostProps & { MountedHost: ComponentType<MountedHostProps> };

/** Makes a host that costs next to nothing while its sheet is closed: lists hold one for each of their rows. */
export function SheetHostFrame({ MountedHost, portalHostname, portalForwardContext, ...props }: SheetHostFrameProps) {
  const [isMounted, setMounted] = useState(props.open);
  if (props.open && !isMounted) setMounted(true);
  if (!props.open && !isMounted) return null;
  return (
    <Portal portalHostname={portalHostname} portalForwardContext={portalForwardContext}>
      <MountedHost {...props} onGone={() => setMounted(false)} />
    </Portal>
  );
}
