import { images } from 'platform/images';
import { useEffect, useMemo, useRef } from 'react';
import { useSelector } from 'react-redux';
import type { ImageAttachment } from 'shared/core/domain/attachment';
import { getModularFolderAttachments } from 'shared/core/domain/record';
import type { ModularFolder } from 'shared/core/domain/record/types';
import { copyInRecord, getCopyAddress } from 'shared/core/files/imageProxy';
import { isNetworkFree } from 'shared/core/modules/messageData';

/** As small as records show them, all of them together weigh less than one as it was taken. */
const MOST_PHOTOS = 60;

/** Writing an address takes a phone a while, and a list may have thousands of photos each time that it changes. */
function findPhotos(records: readonly ModularFolder[]): string[] {
  const photos: ImageAttachment[] = [];
  for (const record of records) {
    if (photos.length >= MOST_PHOTOS) break;
    photos.push(...getModularFolderAttachments(record, ['image']));
  }
  return photos.slice(0, MOST_PHOTOS).flatMap(({ original }) => {
    const address = getCopyAddress(original.downloadUrl, copyInRecord);
    return address === original.downloadUrl ? [] : [address];
  });
}

/** Whoever goes into a basement with the list sees there what a defect looks like, also of records that they open only then. */
export function useKeptPhotos(records: readonly ModularFolder[]): void {
  const isFree = useSelector(isNetworkFree);
  const kept = useRef(new Set<string>());
  // Most changes of records are none of their photos.
  const found = useMemo(() => findPhotos(records).join(' '), [records]);
  useEffect(() => {
    if (!isFree || found === '') return;
    const end = new AbortController();
    const keepOneByOne = async () => {
      for (const address of found.split(' ')) {
        if (end.signal.aborted) return;
        if (kept.current.has(address)) continue;
        try {
          await images.fetchAhead(address, end.signal);
          kept.current.add(address);
        } catch (error) {
          console.warn('Cannot keep a photo of a record', error);
        }
      }
    };
    void keepOneByOne();
    return () => end.abort();
  }, [found, isFree]);
}
