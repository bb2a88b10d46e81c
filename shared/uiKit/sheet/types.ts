import type { ComponentType, ReactNode } from 'react';
import type { PortalProps } from '../portal';

export type SheetHostProps = PortalProps & {
  open: boolean;
  /** The sheet asks to be closed: the owner does so by clearing `open`. */
  onClose: () => void;
  /** It has finished closing. */
  onClosed?: () => void;
  /** What a menu of a wide screen hangs on, with its side. A phone has no use for them, nor for the next two. */
  anchor?: unknown;
  placement?: string;
  withoutBackdrop?: boolean;
  size?: 'SMALL' | 'MEDIUM' | 'LARGE';
  children?: ReactNode;
};

export type SheetPaperProps = {
  withHandle?: boolean;
  noPadding?: boolean;
  noGap?: boolean;
  noSafeAreaBottom?: boolean;
  /** Of a wide screen's sheet. */
  width?: number;
  children?: ReactNode;
};
export type SheetHeaderProps = { children?: ReactNode; onClose?: () => void; withBackBehavior?: boolean };
export type SheetContentProps = { children?: ReactNode; noPadding?: boolean; height?: number };
export type SheetFooterProps = { children?: ReactNode };

/** What a sheet's body is made of. */
export type SheetParts = {
  readonly Paper: ComponentType<SheetPaperProps>;
  readonly Header: ComponentType<SheetHeaderProps>;
  readonly Content: ComponentType<SheetContentProps>;
  readonly GrowingContent: ComponentType<SheetContentProps>;
  readonly Footer: ComponentType<SheetFooterProps>;
};
export type SheetDefinition = SheetParts & { readonly Host: ComponentType<SheetHostProps> };
