import { type Ref, useCallback, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Banner, type BannerRecord } from './Banner';
import type { ToastKind } from './kinds';

export type ToastHandle = { alertWithType(kind: ToastKind, title: string, message: string): void };

type ToastProps = {
  ref?: Ref<ToastHandle>;
  /** The banner was tapped, its time was up, or it was swiped away. It goes by itself in each case. */
  onTap?: () => void;
  onClose?: () => void;
  onCancel?: () => void;
};

/** Shows one banner at a time at the top of the screen. A newer one takes the place of the last at once. */
export function Toast({ ref, onTap, onClose, onCancel }: ToastProps) {
  const lastId = useRef(0);
  /** The current one, and those on their way out. */
  const [banners, setBanners] = useState<readonly BannerRecord[]>([]);
  const [currentId, setCurrentId] = useState<number>();
  useImperativeHandle(
    ref,
    () => ({
      alertWithType(kind, title, message) {
        lastId.current += 1;
        const banner = { id: lastId.current, kind, title, message };
        setBanners((others) => [...others, banner]);
        setCurrentId(banner.id);
      },
    }),
    [],
  );
  const drop = useCallback((id: number) => setBanners((all) => all.filter((banner) => banner.id !== id)), []);
  const leaveWith = (id: number, tell?: () => void) => () => {
    if (id !== currentId) return;
    setCurrentId(undefined);
    tell?.();
  };
  return (
    <View style={StyleSheet.absoluteFill} pointerEvents="box-none">
      {banners.map((banner) => (
        <Banner
          key={banner.id}
          banner={banner}
          isCurrent={banner.id === currentId}
          onTap={leaveWith(banner.id, onTap)}
          onClose={leaveWith(banner.id, onClose)}
          onCancel={leaveWith(banner.id, onCancel)}
          onGone={drop}
        />
      ))}
    </View>
  );
}
