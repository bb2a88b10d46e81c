/*
 * Mounts the gallery's and the record's carousel when the store says that one is open, and loads
 * their code only then. Until the code is there, nothing is drawn in their place.
 */
import { lazy, Suspense } from 'react';
import { useSelector } from 'react-redux';
import { MiniMediaSelectors } from 'shared/core/modules/miniMedia';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { untilLoaded } from 'shared/core/runtime/untilLoaded';

// From the file of the screens that open them.
const loadScreens = () => untilLoaded(() => import('src/navigation/routes'));
/**
 * `lazy` expects a module with a default export, so the named export is wrapped as one.
 */
const MiniMediaCarousel = lazy(async () => ({ default: (await loadScreens()).MiniMediaCarousel }));
const ModularFolderCarousel = lazy(async () => ({ default: (await loadScreens()).ModularFolderCarousel }));

/** The carousels that any screen may open. */
export function StackCarousels() {
  // Read here as well as in the carousel itself: rendering the lazy component is what asks for its
  // code.
  const isMediaShown = useSelector(MiniMediaSelectors.selectMiniMediaCarousel).show;
  const isRecordShown = useSelector(ModularFolderSelectors.selectModularFolderCarousel)?.show;
  return (
    <Suspense fallback={null}>
      {isMediaShown && <MiniMediaCarousel />}
      {isRecordShown && <ModularFolderCarousel />}
    </Suspense>
  );
}
