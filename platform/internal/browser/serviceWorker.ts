let control: Promise<ServiceWorker | undefined> | undefined;

/**
 * The worker that answers the addresses of device files, once it does so for this page. Nothing where the browser has
 * none: pages that came without encryption from another machine, and tests.
 */
export function getServiceWorker(): Promise<ServiceWorker | undefined> {
  control ??= takeControl().catch((error) => {
    console.error('Files of the device cannot be shown.', error);
    control = undefined;
    return undefined;
  });
  return control;
}

async function takeControl(): Promise<ServiceWorker | undefined> {
  const container = navigator.serviceWorker;
  if (!container) return undefined;
  // Browsers look for a newer worker at every start, which on a silent network takes minutes, and let nobody register
  // meanwhile. The one that is there will do.
  const registered = container.register('/device-files.js').then(() => container.ready);
  const { active } = await Promise.race([container.ready, registered]);
  // A page's first visit begins without the worker, and so does a reload that was told to bypass what is stored.
  if (!container.controller) {
    await new Promise((resolve) => {
      container.addEventListener('controllerchange', resolve, { once: true });
      active?.postMessage('take control');
    });
  }
  return container.controller ?? undefined;
}
