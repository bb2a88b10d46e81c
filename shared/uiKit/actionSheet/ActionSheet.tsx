/*
 * Offers two ways to a menu of actions: ActionSheetHost for one composed in place, and
 * ActionSheet().create for one defined once. Both go through Host, which puts onClose into a
 * context so that the header and the rows can close the sheet without being handed the function.
 */
import type { ComponentType } from 'react';
import { useMeshContextSetup } from '../hooks';
import { createSheet, type SheetComponent, type SheetControls, type SheetHostProps } from '../sheet';
import { ActionSheetContent, ActionSheetGroup, ActionSheetItem, ActionSheetSeparator } from './ActionSheetParts';
import { ActionSheetContext, ActionSheetDefinition } from './definition';

const parts = { ActionSheetContent, ActionSheetItem, ActionSheetGroup, ActionSheetSeparator };

function Host({ children, ...props }: SheetHostProps) {
  // Inside the definition's host, so the rows find it wherever they are nested.
  const menu = useMeshContextSetup({ onClose: props.onClose });
  return (
    <ActionSheetDefinition.Host {...props}>
      <ActionSheetContext value={menu}>{children}</ActionSheetContext>
    </ActionSheetDefinition.Host>
  );
}

type ActionSheetHostProps = Pick<
  SheetHostProps,
  'open' | 'onClose' | 'anchor' | 'placement' | 'withoutBackdrop' | 'children'
>;

/** A menu of actions composed by hand, whose owner holds its state. */
export const ActionSheetHost = ({
  open,
  onClose,
  anchor,
  placement,
  withoutBackdrop,
  children,
}: ActionSheetHostProps) => (
  <Host open={open} onClose={onClose} anchor={anchor} placement={placement} withoutBackdrop={withoutBackdrop}>
    {children}
  </Host>
);

/** Makes menus of actions that are defined once and opened from many places. */
export const ActionSheet = () => ({
  // makeBody runs once for each create, not for each render, so the body stays the same component.
  // Callers don't pass the SheetControls props: the resulting type leaves them out.
  create: <BodyProps extends object>(makeBody: (pieces: typeof parts) => ComponentType<BodyProps & SheetControls>) =>
    createSheet({ Host, Body: makeBody(parts) as ComponentType<SheetControls> }) as never as SheetComponent<
      Omit<BodyProps, keyof SheetControls>
    >,
});
