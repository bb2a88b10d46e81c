/*
 * Turns what the back end has sent out, its flags and its provider sessions into the console page,
 * and builds the page shown after a refused form. Small builders make one item each, buildSection
 * wraps them, and buildConsolePage fetches the data and puts the sections in order. Nothing is
 * kept between calls, so each GET shows the present state. The ids of sections and details are
 * shared with the refresh script, and the form actions and field names with the POST handlers:
 * change them together.
 */
import { html, type Markup, type Page } from '../http/page';
import type { Identity } from '../identity/types';
import type { FlagValue, OutsideWorld, Sent } from '../outside/types';
import { script, style } from './look';

/**
 * One kind of what was sent, together with the number and the time it got when it was recorded.
 */
type Item<Kind extends Sent['kind']> = Extract<Sent, { kind: Kind }> & { id: number; at: Date };

const MESSAGES_SHOWN = 8;
const EVENTS_SHOWN = 40;
const REPORTS_SHOWN = 500;

const time = new Intl.DateTimeFormat('en-GB', { timeStyle: 'medium' });
const dayAndTime = new Intl.DateTimeFormat('en-GB', { dateStyle: 'medium', timeStyle: 'short' });

/**
 * What is from today shows its time with seconds, anything older its day and a time without them.
 * Both the comparison and the formats use the time zone of the process, while the datetime
 * attribute is in UTC.
 */
function buildTime(at: Date): Markup {
  const isToday = at.toDateString() === new Date().toDateString();
  return html`<time datetime="${at.toISOString()}">${(isToday ? time : dayAndTime).format(at)}</time>`;
}

/**
 * The id has two users: the script finds the section to exchange by it, and the redirect after a
 * form jumps to it, as in "/console#flags".
 */
function buildSection(id: string, title: string, hint: string, items: readonly Markup[]): Markup {
  return html`<section class="card" id="${id}"><h2>${title}</h2>${
    items.length > 0 ? items : html`<p class="hint">${hint}</p>`
  }</section>`;
}

function buildText({ to, text, at }: Item<'sms'>): Markup {
  // Takes the first number of exactly six digits that stands by itself: "Code 482913" gives
  // 482913, while a number of seven digits gives nothing.
  const code = /\b\d{6}\b/.exec(text)?.[0];
  return html`<article>
    <header><b>${to}</b>${buildTime(at)}</header>
    ${code !== undefined && html`<p class="code">${code}</p>`}
    <p>${text}</p>
  </article>`;
}

/**
 * Only a link that begins with http: or https: becomes one to click. Any other scheme, such as
 * javascript:, is left out, and the rest of the mail still shows.
 */
function buildMail({ to, subject, text, link, at }: Item<'mail'>): Markup {
  return html`<article>
    <header><b>${to}</b>${buildTime(at)}</header>
    <h3>${subject}</h3>
    <p class="text">${text}</p>
    ${link !== undefined && /^https?:/.test(link) && html`<a href="${link}" target="_blank" rel="noreferrer">Open the link</a>`}
  </article>`;
}

function buildNotification({ id, title, text, data, at }: Item<'notification'>, recipient: string): Markup {
  return html`<article>
    <header><b>${recipient}</b>${buildTime(at)}</header>
    <h3>${title}</h3>
    <p>${text}</p>
    ${buildDetails(id, 'Data', data)}
  </article>`;
}

/**
 * The script reopens details by this id after a refresh, so it has to stay the same for an item
 * and differ between notifications, events and reports, which all share the prefix.
 */
function buildDetails(id: number, summary: string | Markup, content: unknown): Markup {
  return html`<details id="details-${id}"><summary>${summary}</summary><pre>${JSON.stringify(content, null, 2)}</pre></details>`;
}

function buildEvent({ id, service, name, details, at }: Item<'event'>): Markup {
  const summary = html`<span class="event"><b>${name}</b><small>${service}</small></span>${buildTime(at)}`;
  return buildDetails(id, summary, details);
}

/**
 * Takes out what the summary shows and the kind, which is the same for all reports; whatever else
 * a report holds appears as JSON.
 */
function buildReport({ id, at, kind: _, ...details }: Item<'report'>, reporter: string): Markup {
  return buildDetails(id, html`<span class="event"><b>${reporter}</b></span>${buildTime(at)}`, details);
}

/**
 * The control decides how the value travels, and the POST handler reads it by the type of the
 * current value: a string is taken as it is, anything else is parsed as JSON.
 */
function buildFlag(name: string, value: FlagValue): Markup {
  const form = (control: Markup) => html`<form method="post" action="/console/flags">
    <input type="hidden" name="name" value="${name}">
    <label for="${name}">${name}</label>
    ${control}
  </form>`;
  switch (typeof value) {
    case 'boolean':
      // The button carries the opposite of the present value, so one click switches: a flag that
      // is true posts "false", which is parsed back to a boolean.
      return form(
        html`<button id="${name}" class="switch" role="switch" aria-checked="${String(value)}" name="value" value="${String(!value)}"></button>`,
      );
    case 'string':
      return form(html`<input id="${name}" name="value" value="${value}"><button class="quiet">Set</button>`);
    default:
      // The line break right after the opening tag isn't part of the value, since HTML drops the
      // first one in a textarea.
      return form(
        html`<textarea id="${name}" name="value" rows="5" spellcheck="false">
${JSON.stringify(value, null, 2)}</textarea><button class="quiet">Set</button>`,
      );
  }
}

/**
 * The browser's required check lets mere spaces pass; those are refused on the server, after
 * trimming.
 */
const buildField = (name: string, text: string) =>
  html`<input name="${name}" aria-label="${text}" placeholder="${text}" required>`;

/**
 * The same markup on each request, so the refresh finds no difference and leaves half-typed names
 * alone, even when the focus is elsewhere.
 */
const nameForms = [
  html`<form method="post" action="/console/names/person">
    ${buildField('address', 'Phone number or e-mail')}${buildField('firstName', 'First name')}${buildField('lastName', 'Last name')}
    <button class="quiet">Rename</button>
  </form>`,
  html`<form method="post" action="/console/names/workspace">
    ${buildField('name', 'Workspace')}${buildField('newName', 'New name')}
    <button class="quiet">Rename</button>
  </form>`,
];

export function buildConsolePage(outside: OutsideWorld, identity: Identity): Page {
  // The filter also narrows the type, which lets each builder read the fields of its own kind.
  const list = <Kind extends Sent['kind']>(kind: Kind, limit: number) =>
    outside.list(kind, limit).filter((sent): sent is Item<Kind> => sent.kind === kind);
  // Falls back from e-mail to phone number to the bare id, so an item whose account is not found
  // still shows whom it concerns.
  const nameOf = (userId: string) => {
    const account = identity.find(userId);
    return account?.email ?? account?.phoneNumber ?? userId;
  };

  // The form sends the user id alone; the provider is only shown. A session that is no longer
  // valid stays in the list, without its button.
  const providerSessions = identity.listProviderSessions().map(
    ({ userId, providerId, email, isValid }) => html`<form method="post" action="/console/provider-sessions/end">
      <input type="hidden" name="userId" value="${userId}">
      <span class="event"><b>${email}</b><small>${providerId}</small></span>
      ${isValid ? html`<button class="quiet">End session</button>` : html`<small>ended</small>`}
    </form>`,
  );

  // The header stands outside the sections, so a refresh leaves it in place and only the class on
  // the body changes its status line.
  return {
    title: 'Zelfor console',
    style,
    script,
    content: html`<header class="top">
        <h1>Zelfor console</h1>
        <p role="status"><span class="live">What leaves the back end, as it happens</span><span class="lost">The back end doesn't answer</span></p>
      </header>
      <main>
        ${buildSection('texts', 'Text messages', 'Sign in with a phone number, and its code appears here.', list('sms', MESSAGES_SHOWN).map(buildText))}
        ${buildSection('mails', 'Mails', 'Invitations and password mails appear here.', list('mail', MESSAGES_SHOWN).map(buildMail))}
        ${buildSection(
          'notifications',
          'Notifications',
          'What the app pushes to phones appears here.',
          list('notification', MESSAGES_SHOWN).map((sent) => buildNotification(sent, nameOf(sent.userId))),
        )}
        ${buildSection(
          'reports',
          'Reported messages',
          'What people want somebody to look at appears here.',
          list('report', REPORTS_SHOWN).map((sent) => buildReport(sent, nameOf(sent.reportedBy))),
        )}
        ${buildSection('names', 'Names to be put right', '', nameForms)}
        ${buildSection('provider-sessions', 'Single sign-on', 'Who signs in through a provider appears here.', providerSessions)}
        ${buildSection(
          'flags',
          'Feature flags',
          '',
          Object.entries(outside.flags()).map(([name, value]) => buildFlag(name, value)),
        )}
        ${buildSection('events', 'Events', 'What the app reports to outside services appears here.', list('event', EVENTS_SHOWN).map(buildEvent))}
      </main>`,
  };
}

/**
 * Says the same whatever the reason was; only the status of the answer tells them apart. It has no
 * refresh script, so it stays until somebody follows the link.
 */
export function buildRefusalPage(consolePath: string): Page {
  return {
    title: 'Zelfor console',
    content: html`<main class="card sheet">
      <h1>Nothing was changed</h1>
      <p>This value doesn't fit.</p>
      <a href="${consolePath}">Back to the console</a>
    </main>`,
  };
}
