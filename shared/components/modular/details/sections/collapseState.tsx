/*
 * Remembers which sections of a record are closed, for as long as the provider stays mounted. The
 * bar of a section and its content share nothing but the section's key, by which both hooks below
 * find their state.
 */
import { type ReactNode, useCallback, useState } from 'react';
import { createMeshContext, useMeshContext, useMeshContextSetup } from 'shared/uiKit/hooks';

type ModularDetails = {
  /** True for the sections that somebody has closed. */
  expandedSectionsKeys: Readonly<Record<string, boolean>>;
  toggleSection: (sectionKey: string) => void;
};

export const ModularDetailsContext = createMeshContext<ModularDetails>();

/** Which sections of a record are open. At first all of them are. */
export function ModularDetailsContextProvider({ children }: { children: ReactNode }) {
  const [expandedSectionsKeys, setKeys] = useState<ModularDetails['expandedSectionsKeys']>({});
  // Works from the latest keys, so two quick presses cancel each other out: missing, true, false.
  const toggleSection = useCallback(
    (sectionKey: string) => setKeys((keys) => ({ ...keys, [sectionKey]: !keys[sectionKey] })),
    [],
  );
  const value = useMeshContextSetup({ expandedSectionsKeys, toggleSection });
  return <ModularDetailsContext value={value}>{children}</ModularDetailsContext>;
}

/**
 * A key that nobody has toggled is missing, which counts as open.
 */
export const useIsSectionOpen = (sectionKey: string): boolean =>
  useMeshContext(ModularDetailsContext, ({ expandedSectionsKeys }) => !expandedSectionsKeys[sectionKey]);

export const useToggleSection = () => useMeshContext(ModularDetailsContext, ({ toggleSection }) => toggleSection);
