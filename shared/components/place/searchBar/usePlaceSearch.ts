import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { fetchPlace, fetchPlaceSuggestions, type PlaceSuggestion } from 'shared/core/geocoding';
import { i18n } from 'shared/core/localisation';
import { useDebounce } from 'shared/uiKit/hooks';
import { checkForCoordinates } from './checkForCoordinates';

const describeQuery = (text: string) => ({
  queryKey: ['placeSuggestions', i18n.language, text],
  queryFn: () => fetchPlaceSuggestions(text),
  retry: false,
  // It would silently wait for the network otherwise, and the person with it.
  networkMode: 'always' as const,
});

/** For people who stay in front of a search that found no network. */
const ASK_AGAIN_MS = 5000;

type Outcome = 'found' | 'nothing' | 'failed' | 'given up';

/** What a text may mean, and the ways to settle on one place. */
export function usePlaceSearch(text: string, setLocation: (location: Geolocation) => void) {
  const queryClient = useQueryClient();
  const wanted = text.trim();
  const asked = useDebounce(wanted);
  const { data, isError, isLoading } = useQuery({
    ...describeQuery(asked),
    enabled: asked !== '' && wanted !== '',
    placeholderData: (previous) => previous,
    refetchInterval: ({ state }) => state.status === 'error' && ASK_AGAIN_MS,
  });
  const lastChoice = useRef(0);
  const [isSettling, setSettling] = useState(false);
  const [hasFailed, setFailed] = useState(false);

  const giveUp = () => {
    lastChoice.current += 1;
    setSettling(false);
    setFailed(false);
  };

  async function settle(find: () => Promise<Geolocation | undefined>): Promise<Outcome> {
    giveUp();
    const choice = lastChoice.current;
    const isOver = () => choice !== lastChoice.current;
    setSettling(true);
    try {
      const location = await find();
      if (isOver()) return 'given up';
      setSettling(false);
      if (location) setLocation(location);
      return location ? 'found' : 'nothing';
    } catch (error) {
      console.error('Cannot find a place', error);
      if (isOver()) return 'given up';
      setSettling(false);
      setFailed(true);
      return 'failed';
    }
  }

  return {
    suggestions: wanted === '' ? [] : (data ?? []),
    isLoading: isSettling || isLoading,
    hasFailed: hasFailed || isError,
    isUnknown: data?.length === 0 && asked === wanted,
    giveUp,
    choose: (suggestion: PlaceSuggestion) => settle(() => fetchPlace(suggestion)),
    /** Takes coordinates as they are written, and the likeliest place for anything else. */
    submit: () =>
      settle(async () => {
        const coords = checkForCoordinates(text);
        if (coords) return { coords };
        // Those in sight may still be for fewer letters.
        const [first] = wanted ? await queryClient.fetchQuery(describeQuery(wanted)) : [];
        return first && fetchPlace(first);
      }),
  };
}
