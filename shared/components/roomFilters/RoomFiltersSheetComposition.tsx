/*
 * Decides which page the filters' sheet shows: the overview first, then the page whose card was
 * tapped, and the overview again on the way back. The provider stands around all of them, so the
 * draft survives a change of page, and it is gone once this component is unmounted. Pages get one
 * callback to close the sheet and another to return.
 */
import { type ComponentProps, type ComponentType, useState } from 'react';
import { useAndroidBackHandler } from 'shared/uiKit/hooks';
import { RoomFiltersLabels } from './pages/RoomFiltersLabels';
import { RoomFiltersReadingStatus } from './pages/RoomFiltersReadingStatus';
import { RoomFiltersResponsible } from './pages/RoomFiltersResponsible';
import { RoomFiltersStatus } from './pages/RoomFiltersStatus';
import { RoomFiltersVisibility } from './pages/RoomFiltersVisibility';
import type { RoomFiltersPageProps } from './pages/types';
import { RoomFiltersContextProvider } from './RoomFiltersContext';
import { RoomFiltersOverview } from './RoomFiltersOverview';
import { RoomFiltersSheet } from './sheet';

const PAPER_WIDTH = 400;

/**
 * The keys make up RoomFiltersPageKey. A page added here can be reached only once the overview has
 * a card for it, and that card needs a text under 'roomFilters.'.
 */
const pages = {
  visibility: RoomFiltersVisibility,
  status: RoomFiltersStatus,
  label: RoomFiltersLabels,
  responsible: RoomFiltersResponsible,
  readingStatus: RoomFiltersReadingStatus,
} satisfies Record<string, ComponentType<RoomFiltersPageProps>>;

export type RoomFiltersPageKey = keyof typeof pages;

type RoomFiltersSheetCompositionProps = Omit<ComponentProps<typeof RoomFiltersContextProvider>, 'children'> & {
  onClose: () => void;
};

/** The body of the filters' sheet. Nothing that is chosen here counts before it is applied. */
export function RoomFiltersSheetComposition({ onClose, ...filters }: RoomFiltersSheetCompositionProps) {
  const [page, setPage] = useState<RoomFiltersPageKey | 'overview'>('overview');
  // Undefined stands for the overview, and then no handler is passed for the back button.
  const Page = page === 'overview' ? undefined : pages[page];
  const goBack = () => setPage('overview');
  // The phone's back button would otherwise close the sheet, and forget what has been chosen.
  useAndroidBackHandler(
    Page &&
      (() => {
        goBack();
        return true;
      }),
  );
  return (
    <RoomFiltersSheet.Paper width={PAPER_WIDTH}>
      <RoomFiltersContextProvider {...filters}>
        {Page ? (
          <Page onClose={onClose} onBack={goBack} />
        ) : (
          <RoomFiltersOverview onClose={onClose} onNavigate={setPage} />
        )}
      </RoomFiltersContextProvider>
    </RoomFiltersSheet.Paper>
  );
}
