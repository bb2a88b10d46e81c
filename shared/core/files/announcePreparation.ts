import { i18n } from '../localisation';
import { hideAlert, showInfo } from '../modules/alert/actions';
import { getStore } from '../runtime/store';

/** Most files are ready before anybody could read that they are being prepared. */
const PATIENCE_MS = 500;

/** Says that files are on their way, until the answer is called. */
export function announcePreparation(): () => void {
  const { dispatch } = getStore();
  let isAnnounced = false;
  const timer = setTimeout(() => {
    isAnnounced = true;
    dispatch(showInfo({ title: i18n.t('fileServicePrepareFiles') }));
  }, PATIENCE_MS);
  return () => {
    clearTimeout(timer);
    if (isAnnounced) dispatch(hideAlert());
  };
}
