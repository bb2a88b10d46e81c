/*
 * Measures a photo and gives undefined until its size is known; a failure goes to the latest
 * onError.
 */
import { useEffect, useState } from 'react';
import type { ImageSize } from 'shared/core/domain/attachment';
import { imageHelper } from 'shared/core/files';
import { useLatest } from 'shared/uiKit/hooks';

/** In pixels, once the photo has been unpacked. */
export function usePhotoSize(uri: string, onError: (error: unknown) => void): ImageSize | undefined {
  const [size, setSize] = useState<ImageSize>();
  const latest = useLatest(onError);
  useEffect(() => {
    let isWanted = true;
    imageHelper.size(uri).then(
      (measured) => isWanted && setSize(measured),
      (error) => isWanted && latest.current(error),
    );
    // An answer that comes after the uri has changed or the component has gone is dropped.
    return () => {
      isWanted = false;
    };
  }, [uri, latest]);
  return size;
}
