/** Repeats the check until it passes, and fails as it did last when it never does. */
export async function eventually(check: () => void | Promise<void>, limitMs = 4000): Promise<void> {
  for (const end = Date.now() + limitMs; ; ) {
    try {
      return await check();
    } catch (error) {
      if (Date.now() > end) throw error;
      await new Promise((resolve) => setTimeout(resolve, 5));
    }
  }
}
