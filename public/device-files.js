/**
 * The app's service worker: it does beside the page what a phone does beside an app.
 *
 * - Files of the device have ordinary addresses under "/device-files/", which it answers from the database that the
 *   page writes them to.
 * - The app itself stays on the device: page, scripts, fonts and pictures of the newest build, so that it starts
 *   without network.
 * - A click on a notification leads back into the app.
 * - What other apps share waits for the page, also without network.
 *
 * Everything else, calls and live documents above all, passes by untouched.
 */
const filesFolder = '/device-files/';

/** Where browsers send what other apps share. The manifest names it too. */
const sharePath = '/shared';

/** Every photo that is sent needs it, and would wait for it on a slow network. A change of it comes with the next page. */
const resizerPath = '/resize-image.js';

/** Files of the app whose name does not change with their content. */
const plainFiles = [resizerPath, '/manifest.json', '/icon.svg'];

/** The bundler writes a file's hash into its name: such a name never means two contents. */
const hashedName = /[.-][0-9a-f]{20,}\.\w+$/;
const hashedNames = /\/(?:_expo|assets)\/[^"'`\s?#]+[.-][0-9a-f]{20,}\.\w+/g;

/**
 * For each build the page registers this worker once more, at an address without pages. It does nothing but keep the app:
 * what a worker stores while it is installed the browser keeps compiled, too, and later starts are faster for it.
 */
const buildToKeep = new URL(location).searchParams.get('keeps');

const cachePrefix = 'app-';
const startLimitMs = 2000;

self.addEventListener('install', (event) => {
  self.skipWaiting();
  // Where the browser can be told so, it doesn't even ask this worker about calls: hundreds may leave in a row.
  event.addRoutes?.([
    { condition: { requestMethod: 'POST', urlPattern: { pathname: sharePath } }, source: 'fetch-event' },
    { condition: { requestMethod: 'POST' }, source: 'network' },
  ]);
  if (buildToKeep) event.waitUntil(keepNewestApp());
});
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));

self.addEventListener('message', (event) => {
  if (event.data === 'take control') event.waitUntil(self.clients.claim());
});

self.addEventListener('fetch', (event) => {
  const { request } = event;
  const { origin, pathname } = new URL(request.url);
  if (origin !== location.origin) return;
  if (request.method === 'POST' && pathname === sharePath) event.respondWith(keepShare(request));
  if (request.method !== 'GET') return;
  if (pathname.startsWith(filesFolder)) event.respondWith(answerFile(pathname, request.headers.get('range')));
  else if (request.mode === 'navigate') event.respondWith(openPage(request, pathname));
  else if (hashedName.test(pathname) || pathname === resizerPath)
    event.respondWith(findKept(pathname).then((kept) => kept ?? fetch(request)));
  else if (plainFiles.includes(pathname))
    event.respondWith(findNewest(pathname, (signal) => fetch(request, { signal })));
});

self.addEventListener('notificationclick', (event) => {
  const { notification } = event;
  notification.close();
  event.waitUntil(returnToApp(notification.data));
});

async function returnToApp(data) {
  const [page] = await self.clients.matchAll({ type: 'window' });
  if (!page) return self.clients.openWindow(`${location.origin}/${data?.link ?? ''}`);
  page.postMessage({ clickedNotification: data });
  return page.focus();
}

/** As it came: the page reads the form when it starts, and removes it. */
async function keepShare(request) {
  const cache = await caches.open('received');
  await cache.put(sharePath, new Response(request.body, { headers: request.headers }));
  return Response.redirect('/', 303);
}

// --- Files of the device ---

let database;

/** Nothing when the page has not stored any file yet: making the database is its business. */
function openDatabase() {
  database ??= new Promise((resolve, reject) => {
    const request = indexedDB.open('zelfor-files');
    request.onupgradeneeded = () => request.transaction.abort();
    request.onerror = () => reject(request.error);
    request.onsuccess = () => {
      const opened = request.result;
      opened.onclose = opened.onversionchange = () => {
        opened.close();
        database = undefined;
      };
      resolve(opened);
    };
  });
  database.catch(() => {
    database = undefined;
  });
  return database;
}

async function readFile(path) {
  const opened = await openDatabase();
  return new Promise((resolve, reject) => {
    const request = opened.transaction('entries').objectStore('entries').get(path);
    request.onsuccess = () => resolve(request.result?.content);
    request.onerror = () => reject(request.error);
  });
}

async function answerFile(path, range) {
  const file = await readFile(decodeURIComponent(path)).catch(() => undefined);
  if (!file) return new Response(null, { status: 404 });
  const headers = {
    'accept-ranges': 'bytes',
    'content-type': file.type,
    // What someone sent must not run as a part of the app when it is opened as a page.
    'content-security-policy': "script-src 'none'",
    'x-content-type-options': 'nosniff',
  };
  if (!range) return new Response(file, { headers: { ...headers, 'content-length': file.size } });
  const part = readRange(range, file.size);
  if (!part) return new Response(null, { status: 416, headers: { 'content-range': `bytes */${file.size}` } });
  const { start, end } = part;
  return new Response(file.slice(start, end + 1, file.type), {
    status: 206,
    headers: { ...headers, 'content-length': end - start + 1, 'content-range': `bytes ${start}-${end}/${file.size}` },
  });
}

/** "bytes=0-99", "bytes=100-" or "bytes=-50", the last fifty; video players ask for one range at a time. */
function readRange(range, size) {
  const [, first, last] = /^bytes=(\d*)-(\d*)$/.exec(range) ?? [];
  if (!first && !last) return undefined;
  const start = first ? Number(first) : Math.max(size - Number(last), 0);
  const end = first && last ? Math.min(Number(last), size - 1) : size - 1;
  return start <= end ? { start, end } : undefined;
}

// --- The app itself ---

/** The newest comes first. A cache without the page was never finished. */
async function listKeptApps() {
  const names = (await caches.keys()).filter((name) => name.startsWith(cachePrefix)).sort();
  return names.reverse();
}

const findIn = async (name, path) => (await caches.open(name)).match(path, { ignoreVary: true });

/** Older builds are asked too: a tab that still runs one loads its screens from there. */
async function findKept(path) {
  for (const name of await listKeptApps()) {
    const found = await findIn(name, path);
    if (found) return found;
  }
  return undefined;
}

/** All of the app's own links open the app. */
const openPage = (request, pathname) =>
  /\.\w+$/.test(pathname) ? fetch(request) : findNewest('/', (signal) => fetchPage(request, signal));

/** From the network, so that a new build is seen at once. When nothing comes, or not in time, as it was kept. */
async function findNewest(keptPath, fetchIt) {
  const end = new AbortController();
  const answer = fetchIt(end.signal);
  const late = new Promise((resolve) => setTimeout(resolve, startLimitMs));
  const inTime = await Promise.race([answer, late]).catch(() => undefined);
  if (inTime && inTime.status < 500) return inTime;
  const kept = await findKept(keptPath);
  // In a silent network it would go on to take one of the few connections that the page has.
  if (kept) end.abort();
  return kept ?? answer;
}

/**
 * Where a build is kept, the page of another one comes with its scripts: on a slow network they take many times as long as
 * the page, and the kept build starts meanwhile. The page finds them in the browser's own cache.
 */
async function fetchPage(request, signal) {
  const [page, kept] = await Promise.all([fetch(request, { signal }), findKept('/')]);
  if (!kept) return page;
  const html = await page.clone().text();
  if (html !== (await kept.text()))
    await Promise.all((html.match(hashedNames) ?? []).map((path) => fetchScript(path, signal)));
  return page;
}

async function fetchScript(path, signal) {
  if (await findKept(path)) return;
  const script = await fetchPart(path, { signal });
  await script.arrayBuffer();
}

/** Without a part of it the app wouldn't start. Some hosts answer with a page where a file has yet to come. */
async function fetchPart(path, options) {
  const file = await fetch(path, options);
  const isPage = file.headers.get('content-type')?.startsWith('text/html');
  if (!file.ok || isPage) throw new Error(`${path} is missing`);
  return file;
}

/**
 * Stores a new build whole or not at all: its page is written last, and only a cache that has one counts. Where that broke
 * off, the next start goes on.
 */
async function keepNewestApp() {
  const page = await fetch('/', { cache: 'no-cache' });
  const html = await page.clone().text();
  // The browser must not take it for kept: it would never ask for this build again.
  if (!page.ok || !html.includes(buildToKeep)) throw new Error(`The page of ${buildToKeep} is missing`);
  const known = await findKept('/');
  if (known && (await known.text()) === html) return;

  const [newest] = await listKeptApps();
  const isUnfinished = newest && !(await findIn(newest, '/'));
  const name = isUnfinished ? newest : nameAfter(newest);
  const cache = await caches.open(name);
  try {
    await keepParts(cache, html);
    await cache.put('/', page);
  } catch (error) {
    // What people write needs the last room more than a build that doesn't fit.
    if (error.name === 'QuotaExceededError') await caches.delete(name);
    throw error;
  }
  await dropOlderApps();
}

/** Not by the time alone: a clock may have been put back. */
const nameAfter = (newest) => `${cachePrefix}${newest ? Number(newest.slice(cachePrefix.length)) + 1 : Date.now()}`;

async function keepParts(cache, html) {
  const paths = new Set([...plainFiles, ...html.match(hashedNames)]);
  // Scripts name what they load later: further scripts, fonts, pictures. The set grows while it is read.
  for (const path of paths) {
    // The next build may be taking this one's place.
    const file = (hashedName.test(path) && (await findKept(path))) || (await fetchPart(path, { priority: 'low' }));
    if (path.endsWith('.js'))
      for (const named of (await file.clone().text()).match(hashedNames) ?? []) paths.add(named);
    await cache.put(path, file);
  }
}

/** Open tabs still load screens of the build that they run. Those of earlier builds don't say which one that is. */
async function dropOlderApps() {
  const { held = [] } = (await navigator.locks?.query()) ?? {};
  const runningBuilds = held.filter(({ name }) => name.startsWith('build:')).map(({ name }) => name.slice(6));
  let keptCount = 0;
  for (const name of await listKeptApps()) {
    const html = await (await findIn(name, '/'))?.text();
    const isNeeded = html && (keptCount < 2 || runningBuilds.some((build) => html.includes(build)));
    if (isNeeded) keptCount += 1;
    else await caches.delete(name);
  }
}
