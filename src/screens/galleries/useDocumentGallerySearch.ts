import { useCallback, useEffect, useMemo } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { normalizeSoughtText, normalizeTextForSearch } from 'shared/core/domain/condition';
import { MiniMediaSelectors, MiniMediaStateActions } from 'shared/core/modules/miniMedia';

/** The documents of a room whose names have the text that is looked for. */
export function useDocumentGallerySearch(roomId: string) {
  const dispatch = useDispatch();
  const search = useSelector(MiniMediaSelectors.selectMiniMediaSearch);
  const documents = useSelector(MiniMediaSelectors.selectMiniMediasOfType(roomId, ['document']));
  const setSearch = useCallback(
    (text: string) => void dispatch(MiniMediaStateActions.setSearchText({ search: text })),
    [dispatch],
  );
  // The field of the next screen starts empty, whichever way this one is left.
  useEffect(() => () => setSearch(''), [setSearch]);
  const filteredDocuments = useMemo(() => {
    const sought = normalizeSoughtText(search);
    return sought ? documents.filter(({ name }) => normalizeTextForSearch(name).includes(sought)) : documents;
  }, [documents, search]);
  return { setSearch, filteredDocuments };
}
