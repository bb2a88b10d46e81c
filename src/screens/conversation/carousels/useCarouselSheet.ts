import { useCallback } from 'react';
import { useDispatch } from 'react-redux';
import { CarouselStateActions } from 'shared/core/modules/app';
import { useCarouselOpenClose } from 'shared/uiKit';

/** Lets the sheet of a carousel fade out before the store hears that it has closed. */
export function useCarouselSheet(show = false) {
  const dispatch = useDispatch();
  const { open, onClose } = useCarouselOpenClose(show);
  const onClosed = useCallback(() => dispatch(CarouselStateActions.close()), [dispatch]);
  return { open, onClose, onClosed };
}
