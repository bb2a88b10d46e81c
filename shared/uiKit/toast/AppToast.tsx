import { useCallback, useEffect, useRef } from 'react';
import { shallowEqual, useDispatch, useSelector } from 'react-redux';
import { hideAlert, selectAlert } from 'shared/core/modules/alert';
import { Toast, type ToastHandle } from './Toast';

/** Shows whatever alert the store holds, over every screen and sheet. */
export function AppToast() {
  const toast = useRef<ToastHandle>(null);
  const dispatch = useDispatch();
  const alert = useSelector(selectAlert, shallowEqual);
  useEffect(() => {
    if (alert.type) toast.current?.alertWithType(alert.type, alert.title ?? '', alert.message ?? '');
  }, [alert]);
  const hide = useCallback(() => dispatch(hideAlert()), [dispatch]);
  return <Toast ref={toast} onTap={hide} onClose={hide} onCancel={hide} />;
}
