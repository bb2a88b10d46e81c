import { Preloader } from 'shared/uiKit';

/** Until the room has come, with what its workspace says about rooms. */
export const InfosLoader = () => <Preloader absoluteFill transparent size="large" />;
