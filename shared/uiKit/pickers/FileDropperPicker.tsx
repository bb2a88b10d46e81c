/*
 * Lets a parent ask for a file through a ref, while the component itself shows just its children.
 * Each kind in pickers becomes an option with a translated label and one of the native handlers.
 * With one option openFilePicker runs its handler at once; with several it opens a sheet that
 * lists them.
 */
import { type ReactNode, type Ref, useImperativeHandle } from 'react';
import { useBooleanState } from '../hooks';
import { type SimpleOption, SimpleOptionListSheet, SimpleOptionListSheetComposition } from './SimpleOptionList';

type PickerKind = 'camera' | 'gallery' | 'file';

type FileDropperPickerProps = {
  /** Where a file may come from. With several, people are asked. */
  pickers: PickerKind | readonly PickerKind[];
  translate: (key: string) => string;
  nativeHandleCameraOpen?: () => void;
  nativeHandleGalleryOpen?: () => void;
  nativeHandleFilePickerOpen?: () => void;
  ref?: Ref<{ openFilePicker(): void }>;
  children?: ReactNode;
};

/** Gives its children a way to get a file, which the handle opens. */
export function FileDropperPicker({
  pickers,
  translate,
  nativeHandleCameraOpen,
  nativeHandleGalleryOpen,
  nativeHandleFilePickerOpen,
  ref,
  children,
}: FileDropperPickerProps) {
  const [isOpen, open, close] = useBooleanState();
  const optionsByKind = {
    camera: { label: translate('fromCamera'), onPress: nativeHandleCameraOpen, icon: 'camera-01' },
    gallery: { label: translate('fromGallery'), onPress: nativeHandleGalleryOpen, icon: 'image-03' },
    file: { label: translate('fromFilePicker'), onPress: nativeHandleFilePickerOpen, icon: 'file-04' },
  } satisfies Record<PickerKind, SimpleOption>;
  // Wrapping and flattening treats a lone kind and a list alike: 'file' and ['file'] both give one
  // option. The order of pickers is the order in the sheet.
  const options = [pickers].flat().map((kind) => optionsByKind[kind]);
  const hasChoice = options.length > 1;
  // Without a dependency list the handle is renewed on each render, so it sees the current
  // options. With an empty list or no handler the call does nothing.
  useImperativeHandle(ref, () => ({ openFilePicker: () => (hasChoice ? open() : options[0]?.onPress?.()) }));
  return (
    <>
      {children}
      {hasChoice && (
        <SimpleOptionListSheet.Host open={isOpen} onClose={close}>
          <SimpleOptionListSheetComposition options={options} onClose={close} />
        </SimpleOptionListSheet.Host>
      )}
    </>
  );
}
