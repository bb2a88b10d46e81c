/*
 * Passes the store's alert to the toast, and clears it from the store once the banner is tapped,
 * swiped away or out of time. While the app isn't active, the banner's time doesn't run.
 */
import { useCallback, useEffect, useRef } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { hideAlert, selectAlert } from 'shared/core/modules/alert';
import { selectIsActive } from 'shared/core/modules/app';
import { Toast, type ToastHandle } from './Toast';

/** Shows whatever alert the store holds, over every screen and sheet. */
export function AppToast() {
  const toast = useRef<ToastHandle>(null);
  const dispatch = useDispatch();
  const alert = useSelector(selectAlert);
  const isActive = useSelector(selectIsActive);
  // Runs for each new alert object, even one with the same words.
  useEffect(() => {
    if (alert.type) toast.current?.alertWithType(alert.type, alert.title ?? '', alert.message ?? '');
  }, [alert]);
  const hide = useCallback(() => dispatch(hideAlert()), [dispatch]);
  return <Toast ref={toast} isPaused={!isActive} onTap={hide} onClose={hide} onCancel={hide} />;
}
