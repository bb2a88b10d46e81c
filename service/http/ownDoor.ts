import { isFromThisMachine } from './loopback';
import { answerPage, html } from './page';
import { startHttpServer } from './server';
import type { Area } from './types';

/**
 * What is meant for whoever sits at this machine is served at an address of its own. A proxy makes everybody look as if
 * they sat here, but it passes on what it was told to, and leads strangers from the usual address to their own machines.
 */
export async function openOwnDoor() {
  const areas: Area[] = [];
  const { url, close } = await startHttpServer({ host: '127.0.0.1', port: 0 }, () => ({ areas }));

  return {
    close,
    /** Serves the area here, and gives one that leads to it from the usual address. */
    add(area: Area): Area {
      areas.push(area);
      return {
        path: area.path,
        async handle({ request, response, url: { pathname, search } }) {
          if (isFromThisMachine(request)) {
            response.writeHead(307, { location: `${url}${pathname}${search}`, 'cache-control': 'no-store' }).end();
            return;
          }
          const content = html`<main class="card sheet"><p>This page is open only to the machine that it runs on.</p></main>`;
          answerPage(response, 403, { title: 'Zelfor', content });
        },
      };
    },
  };
}
