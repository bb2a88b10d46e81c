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
  /** Opens the editor on a photo of this device. */
  edit(uri: string, callbacks: PhotoEditorCallbacks): void;
  /** To be put anywhere in the caller's own drawing. */
  element: ReactNode;
};

/** Lets somebody draw on a photo, over everything that the portal host of this name lies over. */
export function usePhotoEditor(hostname?: string): PhotoEditorHandle {
  const [imageUri, setImageUri] = useState<string>();
  const callbacks = useRef<PhotoEditorCallbacks>(undefined);

  const edit = useCallback((uri: string, given: PhotoEditorCallbacks) => {
    callbacks.current = given;
    setImageUri(uri);
  }, []);
  const quit = useCallback(() => {
    setImageUri(undefined);
    callbacks.current?.onCancel();
  }, []);
  const validate = useCallback((path: string) => {
    callbacks.current?.onDone(path);
    setImageUri(undefined);
  }, []);

  const element = imageUri !== undefined && (
    <AbsoluteFillPortal hostname={hostname}>
      <Suspense fallback={<Waiting backgroundColor="GREY_JET" onQuit={quit} />}>
        <PhotoEditor imageUri={imageUri} onQuit={quit} onValidate={validate} portalHostname={hostname} />
      </Suspense>
    </AbsoluteFillPortal>
  );
  return { edit, element };
}
