import { useEffect, useState } from 'react';
import { Firestore } from 'shared/core/backend/documents';
import type { AiDirectoryCategory } from 'shared/core/domain/pool';

const none: readonly AiDirectoryCategory[] = [];

/** The names that the pool suggests for folders, followed from the moment on in which somebody asks for them. */
export function useAiDirectorySettings(poolId: string | undefined, skip: boolean): readonly AiDirectoryCategory[] {
  const [categories, setCategories] = useState(none);
  useEffect(() => {
    if (!poolId || skip) return;
    return Firestore.subscribeToAiDirectoryCategories(poolId, setCategories);
  }, [poolId, skip]);
  return categories;
}
