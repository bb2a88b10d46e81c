export { AppToast } from './AppToast';
export { Toast, type ToastHandle } from './Toast';
