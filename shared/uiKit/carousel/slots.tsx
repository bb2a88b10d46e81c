import type { ComponentType, ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { MeshContext } from '../hooks';
import { Portal, PortalHost } from '../portal';
import { useCarouselIsFocused } from './CarouselContext';

type SlotKind = 'title' | 'caption' | 'bottom' | 'tool';

type SlotProps = {
  /** Of the page that the content belongs to. It shows while that page is the focused one. */
  index: number;
  children?: ReactNode;
  /** Contexts of the page that the content still needs in the bars. */
  // biome-ignore lint/suspicious/noExplicitAny: contexts of any value
  forwardMeshContext?: readonly MeshContext<any>[];
  style?: StyleProp<ViewStyle>;
};

/** The places in the bars that belong to the focused page. */
export type Slots = Readonly<Record<'Title' | 'Caption' | 'Bottom' | 'Tool', ComponentType<SlotProps>>>;

const styles = StyleSheet.create({
  title: { flexGrow: 1, flexShrink: 1 },
  caption: {},
  tool: {},
  bottom: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-around' },
});

/** Makes one slot of one carousel, and the element in which its content appears. */
export function createElementHolder(kind: SlotKind, carouselId: string) {
  const hostname = `${kind}-${carouselId}`;
  // biome-ignore lint/correctness/noComponentHookFactories: a carousel makes its slots once and keeps them
  function Slot({ index, children, forwardMeshContext, style }: SlotProps) {
    if (!useCarouselIsFocused(index)) return null;
    return (
      <Portal portalHostname={hostname} portalForwardContext={forwardMeshContext}>
        <View style={[styles[kind], style]}>{children}</View>
      </Portal>
    );
  }
  return { Slot, host: <PortalHost hostname={hostname} /> };
}

export function createSlots(carouselId: string) {
  const [title, caption, bottom, tool] = (['title', 'caption', 'bottom', 'tool'] as const).map((kind) =>
    createElementHolder(kind, carouselId),
  ) as [Holder, Holder, Holder, Holder];
  const slots: Slots = { Title: title.Slot, Caption: caption.Slot, Bottom: bottom.Slot, Tool: tool.Slot };
  return { slots, hosts: { title: title.host, caption: caption.host, bottom: bottom.host, tool: tool.host } };
}
type Holder = ReturnType<typeof createElementHolder>;
export type SlotHosts = ReturnType<typeof createSlots>['hosts'];
