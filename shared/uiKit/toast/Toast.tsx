import { type Ref, useCallback, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Banner } from './Banner';
import type { ToastKind } from './kinds';
import { addBanner, emptyLine, endCurrent } from './line';

export type ToastHandle = { alertWithType(kind: ToastKind, title: string, message: string): void };

type ToastProps = {
  ref?: Ref<ToastHandle>;
  /** Nobody looks: what shows now stays until somebody does. */
  isPaused?: boolean;
  /** The banner was tapped, its time was up, or it was swiped away. It goes by itself in each case. */
  onTap?: () => void;
  onClose?: () => void;
  onCancel?: () => void;
};

/** Shows one banner at a time at the top of the screen. */
export function Toast({ ref, isPaused = false, onTap, onClose, onCancel }: ToastProps) {
  const lastId = useRef(0);
  const [line, setLine] = useState(emptyLine);
  useImperativeHandle(
    ref,
    () => ({
      alertWithType(kind, title, message) {
        lastId.current += 1;
        const banner = { id: lastId.current, kind, title, message, repetitions: 0 };
        setLine((current) => addBanner(current, banner));
      },
    }),
    [],
  );
  const drop = useCallback(
    (id: number) => setLine((current) => ({ ...current, shown: current.shown.filter((banner) => banner.id !== id) })),
    [],
  );
  const leaveWith = (id: number, tell?: () => void) => () => {
    if (id !== line.currentId) return;
    setLine(endCurrent);
    tell?.();
  };
  return (
    <View style={StyleSheet.absoluteFill} pointerEvents="box-none">
      {line.shown.map((banner) => (
        <Banner
          key={banner.id}
          banner={banner}
          isCurrent={banner.id === line.currentId}
          isPaused={isPaused}
          onTap={leaveWith(banner.id, onTap)}
          onClose={leaveWith(banner.id, onClose)}
          onCancel={leaveWith(banner.id, onCancel)}
          onGone={drop}
        />
      ))}
    </View>
  );
}
