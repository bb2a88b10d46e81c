import type { ComponentType } from 'react';
import { bottomSheetDefinition } from './bottom';
import { createSheet, type SheetComponent, type SheetControls } from './createSheet';
import { overlaySheetDefinition } from './overlay';
import type { SheetDefinition, SheetParts } from './types';

type SheetKind = 'bottom' | 'popup' | 'anchored' | 'overlay';
/** The kind of sheet on a phone and on a wide screen. */
type SheetKinds = { native?: SheetKind; web?: SheetKind; default?: SheetKind };

/** What can be made of the definition: the parts to compose by hand, or a whole sheet with its state. */
type SheetFactory = SheetDefinition & {
  create<BodyProps extends object>(
    makeBody: (parts: SheetParts) => ComponentType<BodyProps & SheetControls>,
  ): SheetComponent<Omit<BodyProps, keyof SheetControls>>;
};

export function Sheet(kinds: SheetKinds): SheetFactory {
  const definition = (kinds.native ?? kinds.default) === 'overlay' ? overlaySheetDefinition : bottomSheetDefinition;
  const { Host, ...parts } = definition;
  return {
    ...definition,
    create: (makeBody) => createSheet({ Host, Body: makeBody(parts) as ComponentType<SheetControls> }) as never,
  };
}
