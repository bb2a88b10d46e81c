import { lazy, Suspense } from 'react';
import { useSelector } from 'react-redux';
import { MiniMediaSelectors } from 'shared/core/modules/miniMedia';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { untilLoaded } from 'shared/core/runtime/untilLoaded';

const MiniMediaCarousel = lazy(async () => ({
  default: (await untilLoaded(() => import('./MiniMediaCarousel'))).MiniMediaCarousel,
}));
const ModularFolderCarousel = lazy(async () => ({
  default: (await untilLoaded(() => import('./ModularFolderCarousel'))).ModularFolderCarousel,
}));

/** The carousels that any screen may open. They are loaded with the first photo. */
export function StackCarousels() {
  const isMediaShown = useSelector(MiniMediaSelectors.selectMiniMediaCarousel).show;
  const isRecordShown = useSelector(ModularFolderSelectors.selectModularFolderCarousel)?.show;
  return (
    <Suspense fallback={null}>
      {isMediaShown && <MiniMediaCarousel />}
      {isRecordShown && <ModularFolderCarousel />}
    </Suspense>
  );
}
