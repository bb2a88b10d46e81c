import { NetworkBanner } from 'shared/components/networkBanner';
import { Preloader } from 'shared/uiKit';

/** Until the room has come, with what its workspace says about rooms. */
export const InfosLoader = () => (
  <>
    <NetworkBanner />
    <Preloader absoluteFill transparent size="large" />
  </>
);
