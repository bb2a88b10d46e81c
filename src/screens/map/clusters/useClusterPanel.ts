import { useCallback, useState } from 'react';

/** What an opened cluster holds. It's still there while its panel leaves the screen. */
export function useClusterPanel<Item>() {
  const [items, setItems] = useState<readonly Item[]>([]);
  const [isOpen, setOpen] = useState(false);
  const open = useCallback((held: readonly Item[]) => {
    setItems(held);
    setOpen(true);
  }, []);
  const onClose = useCallback(() => setOpen(false), []);
  return { open, panel: { open: isOpen, items, onClose } };
}

export type ClusterPanel<Item> = ReturnType<typeof useClusterPanel<Item>>['panel'];
