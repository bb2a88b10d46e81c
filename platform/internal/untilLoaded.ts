const RETRY_MS = 2000;

/**
 * For `lazy`: in a browser, a part of the app that loads later is a file of its own. One that can't be fetched would take
 * all that is on the screen down with it; so it comes when the network does.
 */
export async function untilLoaded<Part>(load: () => Promise<Part>): Promise<Part> {
  for (;;) {
    try {
      return await load();
    } catch (error) {
      // What came and doesn't run is a fault that waiting only hides.
      if (!(error instanceof Error && error.name === 'AsyncRequireError')) throw error;
      console.warn('A part of the app has yet to come', error.message);
    }
    await new Promise((resolve) => setTimeout(resolve, RETRY_MS));
  }
}
