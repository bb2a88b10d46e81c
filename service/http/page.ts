/*
 * Builds HTML pages from templates and sends them with headers that shut out foreign content.
 * `html` joins the fixed texts of a template with its pieces and escapes each piece, unless it is
 * markup already; so templates can be nested without escaping anything twice. `answerPage` puts
 * the content into a common frame and allows exactly the style and script it has written, by their
 * hashes.
 */
import { createHash } from 'node:crypto';
import type { ServerResponse } from 'node:http';

/** Markup, as opposed to text. `html` makes it and escapes every text that it is given. */
class Markup {
  constructor(readonly source: string) {}
}

type Piece = string | number | false | undefined | Markup | readonly Piece[];

/**
 * Exported as a type only: other files can name it, but get one through `html`, which escapes.
 */
export type { Markup };

/**
 * The order matters: markup is an object too, and has to be recognised before the lists. False and
 * undefined leave nothing, so a condition can stand in a template, while 0 is written as "0". The
 * text "<b>" becomes "&#60;b&#62;", and quotes are escaped as well, so a piece may also stand in a
 * quoted attribute.
 */
function write(piece: Piece): string {
  if (piece instanceof Markup) return piece.source;
  if (typeof piece === 'object') return piece.map(write).join('');
  if (piece === false || piece === undefined) return '';
  return String(piece).replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);
}

/**
 * A template has one text more than pieces, so the last text is followed by undefined, which
 * writes nothing.
 */
export function html(texts: TemplateStringsArray, ...pieces: readonly Piece[]): Markup {
  return new Markup(texts.map((text, index) => text + write(pieces[index])).join(''));
}

export type Page = {
  title: string;
  language?: string;
  content: Markup;
  /** Only for texts written in the code: these are not escaped. */
  style?: string;
  /**
   * Must not contain its own closing tag, which would end the element early; the same goes for the
   * style.
   */
  script?: string;
};

const STYLE = `
:root { color-scheme: light; --ink: #292929; --soft: #6b6b72; --line: #e4e4ea; --ground: #f3f3f7; --accent: #f1cb46; }
* { box-sizing: border-box; }
body { margin: 0; background: var(--ground); color: var(--ink); font: 16px/1.45 Figtree, system-ui, sans-serif; }
h1 { font-size: 24px; line-height: 1.2; margin: 0 0 8px; }
p { margin: 0 0 16px; }
.card { background: #fff; border-radius: 16px; box-shadow: 0 1px 2px #2929290f, 0 4px 16px #2929290a; }
.sheet { width: min(420px, 100% - 32px); margin: 10vh auto 0; padding: 28px 24px; }
.sheet::before { content: ""; display: block; width: 40px; height: 6px; border-radius: 3px; background: var(--accent); margin-bottom: 20px; }
label { display: block; font-weight: 600; font-size: 14px; margin-bottom: 6px; }
fieldset { border: 0; padding: 0; margin: 20px 0 0; }
legend { padding: 0; font-weight: 600; font-size: 14px; }
label:has([type=radio]) { display: flex; gap: 10px; align-items: center; min-height: 44px; margin: 0; font-weight: 400; }
input, textarea { width: 100%; font: inherit; color: inherit; padding: 11px 13px; border: 1px solid #cbcbcd; border-radius: 10px; background: #fff; }
input[type=radio] { flex: none; width: 20px; height: 20px; margin: 0; accent-color: var(--ink); }
:focus-visible { outline: 3px solid #f1cb46b0; outline-offset: 1px; }
button { font: inherit; font-weight: 600; color: var(--ink); background: var(--accent); border: 0; border-radius: 10px; padding: 11px 18px; cursor: pointer; }
.sheet button { width: 100%; margin-top: 16px; }
.sheet input:not([type=hidden], [hidden], [type=radio]) + label { margin-top: 16px; }
.error { color: #b3382a; font-weight: 600; }
`;

/**
 * The browser hashes what stands between the tags, so this needs the very same characters.
 */
const hash = (source: string) => `'sha256-${createHash('sha256').update(source).digest('base64')}'`;

/** Nothing on the page comes from elsewhere, and no other site may frame it or learn its address. */
export function answerPage(response: ServerResponse, status: number, page: Page): void {
  // These two strings go both into the page and into the hashes below. A space added in only one
  // place would make the browser drop the style or the script.
  const style = STYLE + (page.style ?? '');
  const script = page.script ?? '';
  // Style and script are wrapped as markup because escaping would change their quotes, and with
  // them their hashes. Without a script the condition gives false, and no element is written.
  const markup = html`<!doctype html>
<html lang="${page.language ?? 'en'}">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${page.title}</title>
<style>${new Markup(style)}</style>
</head>
<body>${page.content}${script !== '' && html`<script>${new Markup(script)}</script>`}</body>
</html>`;
  // Kinds of content that the policy doesn't name, such as images and fonts, fall under
  // `default-src 'none'`. A page that needs one has to have its source added here.
  response.writeHead(status, {
    'content-type': 'text/html; charset=utf-8',
    'cache-control': 'no-store',
    'content-security-policy': `default-src 'none'; style-src ${hash(style)}; script-src ${hash(script)}; connect-src 'self'; base-uri 'none'; frame-ancestors 'none'`,
    'referrer-policy': 'same-origin',
  });
  response.end(markup.source);
}
