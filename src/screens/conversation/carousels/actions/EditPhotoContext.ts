import { createContext } from 'react';
import type { usePhotoEditor } from 'shared/components/photoEditor';

/** Opens the photo editor over the carousel. */
export const EditPhotoContext = createContext<ReturnType<typeof usePhotoEditor>['edit']>(() => undefined);
