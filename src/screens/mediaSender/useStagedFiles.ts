import { useCallback, useEffect, useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { ModernFile } from 'shared/core/files';
import {
  discardFile,
  type FileBucketSlice,
  removeFilesSenderBucket,
  selectFilesCount,
  selectFilesInSenderBucket,
} from 'shared/core/modules/fileBucket';
import type { CarouselHandle } from 'shared/uiKit';
import { useUpdate } from 'shared/uiKit/hooks';
import { navigationService, useRawNavigation } from 'src/navigation';
import type { MediaPreviewsHandle } from './previews';

/** The files of a bucket, and the one that the carousel shows. */
export function useStagedFiles(id: string) {
  const dispatch = useDispatch();
  const store = useStore<FileBucketSlice>();
  const { list: files, isReturn, caption } = useSelector(selectFilesInSenderBucket(id));
  // As it was written before the app had ended.
  const [initialCaption] = useState(caption);
  const [initialIndex] = useState(files.length - 1);
  const [focusedIndex, setFocusedIndex] = useState(initialIndex);
  const carousel = useRef<CarouselHandle>(null);

  const previewsRef = useCallback((previews: MediaPreviewsHandle | null) => previews?.scrollToEnd(), []);
  // The camera may come back to this screen with more of them.
  const count = useRef(files.length);
  useUpdate(() => {
    if (files.length > count.current) carousel.current?.goto(files.length - 1);
    count.current = files.length;
  }, [files.length]);

  // Or without any, when all were thrown away there.
  const navigation = useRawNavigation();
  useEffect(
    () =>
      navigation.addListener('focus', () => {
        if (selectFilesCount(id)(store.getState()) === 0) navigationService.goBack();
      }),
    [navigation, store, id],
  );

  const focus = (file: ModernFile) => {
    const index = files.indexOf(file);
    setFocusedIndex(index);
    carousel.current?.goto(index);
  };
  const remove = async ({ path }: ModernFile) => {
    if (!(await discardFile(path))) return;
    const index = selectFilesInSenderBucket(id)(store.getState()).list.findIndex((file) => file.path === path);
    if (index >= 0) dispatch(removeFilesSenderBucket({ id, index }));
  };
  return {
    files,
    isReturn,
    initialCaption,
    // The last one may have been deleted a moment ago.
    focusedFile: files[Math.min(focusedIndex, files.length - 1)],
    initialIndex,
    onFocusedChange: setFocusedIndex,
    carousel,
    previewsRef,
    focus,
    remove,
  };
}
