type Identifiers = readonly string[];

/**
 * What somebody has chosen but not confirmed, after a colleague has changed the stored choice: the colleague's, with
 * what is ticked and unticked here since.
 */
export function rebaseSelection(selection: Identifiers, before: Identifiers, stored: Identifiers): string[] {
  const kept = stored.filter((id) => selection.includes(id) || !before.includes(id));
  const added = selection.filter((id) => !before.includes(id) && !stored.includes(id));
  return [...kept, ...added];
}
