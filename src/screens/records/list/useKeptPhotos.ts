import { images } from 'platform/images';
import { useEffect, useMemo, useRef } from 'react';
import { useSelector } from 'react-redux';
import { getModularFolderAttachments } from 'shared/core/domain/record';
import type { ModularFolder } from 'shared/core/domain/record/types';
import { copyInRecord, getCopyAddress } from 'shared/core/files/imageProxy';
import { isNetworkFree } from 'shared/core/modules/messageData';

/** As small as records show them, all of them together weigh less than one as it was taken. */
const MOST_PHOTOS = 60;

const findPhotos = (records: readonly ModularFolder[]): string[] =>
  records
    .flatMap((record) => getModularFolderAttachments(record, ['image']))
    .map(({ original }) => ({ original, address: getCopyAddress(original.downloadUrl, copyInRecord) }))
    .flatMap(({ original, address }) => (address === original.downloadUrl ? [] : [address]))
    .slice(0, MOST_PHOTOS);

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
