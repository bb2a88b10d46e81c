import { Preloader } from 'shared/uiKit';

/** Covers the screen while an answer is on its way. */
export const BusyVeil = ({ visible }: { visible: boolean }) =>
  visible ? <Preloader absoluteFill backgroundColor="rgba(255, 255, 255, 0.6)" /> : null;
