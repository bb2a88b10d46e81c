import { lazy, type ReactNode, Suspense, useCallback, useRef, useState } from 'react';
import { untilLoaded } from 'shared/core/runtime/untilLoaded';
import { AbsoluteFillPortal } from 'shared/uiKit';
import { Waiting } from './Waiting';

// Only who draws on a photo needs the tools.
const PhotoEditor = lazy(() => untilLoaded(() => import('./PhotoEditor')));

export type PhotoEditorCallbacks = {
  /** Gets the edited copy, a new JPEG file. The photo itself stays as it was. */
  onDone(path: string): unknown;
  onCancel(): void;
};

type PhotoEditorHandle = {
  /** Opens the editor on a photo of this device. A file that is a copy needs the name of what it shows. */
  edit(uri: string, callbacks: PhotoEditorCallbacks, photo?: string): void;
  /** To be put anywhere in the caller's own drawing. */
  element: ReactNode;
};

/** Lets somebody draw on a photo, over everything that the portal host of this name lies over. */
export function usePhotoEditor(hostname?: string): PhotoEditorHandle {
  const [opened, setOpened] = useState<{ imageUri: string; photo: string }>();
  const callbacks = useRef<PhotoEditorCallbacks>(undefined);

  const edit = useCallback((imageUri: string, given: PhotoEditorCallbacks, photo = imageUri) => {
    callbacks.current = given;
    setOpened({ imageUri, photo });
  }, []);
  const quit = useCallback(() => {
    setOpened(undefined);
    callbacks.current?.onCancel();
  }, []);
  const validate = useCallback((path: string) => {
    callbacks.current?.onDone(path);
    setOpened(undefined);
  }, []);

  const element = opened && (
    <AbsoluteFillPortal hostname={hostname}>
      <Suspense fallback={<Waiting backgroundColor="GREY_JET" onQuit={quit} />}>
        <PhotoEditor {...opened} onQuit={quit} onValidate={validate} portalHostname={hostname} />
      </Suspense>
    </AbsoluteFillPortal>
  );
  return { edit, element };
}
