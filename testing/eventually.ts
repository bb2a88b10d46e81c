/**
 * Repeats the check until it passes, and fails as it did last when it never does. In between, others get as much time as
 * the check takes: they often share its thread, and what it waits for is theirs to do.
 */
export async function eventually(check: () => void | Promise<void>, limitMs = 4000): Promise<void> {
  for (const end = Date.now() + limitMs; ; ) {
    const startedAt = performance.now();
    try {
      return await check();
    } catch (error) {
      if (Date.now() > end) throw error;
      await new Promise((resolve) => setTimeout(resolve, Math.max(5, performance.now() - startedAt)));
    }
  }
}
