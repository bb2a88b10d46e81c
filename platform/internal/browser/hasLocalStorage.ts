const probe = 'zelfor-probe';

/** Not where people forbid it, and not where there's no room left. Everything that is kept there can be done without. */
export const hasLocalStorage = (() => {
  try {
    localStorage.setItem(probe, probe);
    localStorage.removeItem(probe);
    return true;
  } catch {
    return false;
  }
})();
