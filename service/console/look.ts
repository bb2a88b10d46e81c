/**
 * Gives the console page its look and keeps it up to date while it is open. Every two seconds,
 * unless the tab is hidden, the script fetches the whole page again and swaps in, by id, the
 * sections whose markup differs. Details that are open are first opened in the fresh copy too, so
 * they neither fold up nor count as a change. A failed refresh sets is-lost on the body, which
 * makes the style show the lost line in place of the live one, until a refresh succeeds. A fresh
 * section whose id isn't on the shown page makes the refresh fail as well.
 */
export const style = `
body { padding: 0 16px 48px; font-size: 15px; }
.top { max-width: 1240px; margin: 0 auto; padding: 24px 4px 16px; }
.top h1 { margin: 0 0 2px; }
.top p { margin: 0; color: var(--soft); }
.live::before, .lost::before { content: ""; display: inline-block; width: 9px; height: 9px; border-radius: 50%; background: #4faa9f; margin-right: 8px; }
.lost::before { background: #ee6f61; }
.lost, .is-lost .live { display: none; }
.is-lost .lost { display: inline; }
main { max-width: 1240px; margin: 0 auto; columns: 340px; column-gap: 16px; }
section { break-inside: avoid; padding: 18px 18px 8px; margin: 0 0 16px; scroll-margin-top: 16px; }
h2 { font-size: 17px; margin: 0 0 4px; }
h3 { font-size: 15px; margin: 4px 0 2px; }
.hint, small, time { color: var(--soft); }
.hint { margin: 0 0 10px; }
small, time { font-size: 13px; }
time { white-space: nowrap; font-variant-numeric: tabular-nums; }
article, section form, section > details { border-top: 1px solid var(--line); padding: 12px 0; }
section h2 + * { border-top: 0; }
article header { display: flex; justify-content: space-between; gap: 12px; align-items: baseline; }
article p { margin: 0 0 4px; color: var(--soft); overflow-wrap: anywhere; }
article .text { white-space: pre-line; }
article .code { color: var(--ink); font-size: 34px; line-height: 1.3; font-weight: 700; letter-spacing: 0.12em; font-variant-numeric: tabular-nums; user-select: all; }
a { display: inline-block; margin: 6px 0; color: var(--ink); font-weight: 600; text-decoration-color: var(--accent); text-decoration-thickness: 3px; text-underline-offset: 4px; }
summary { cursor: pointer; display: flex; justify-content: space-between; gap: 12px; align-items: baseline; color: var(--soft); }
summary b { color: var(--ink); }
summary::-webkit-details-marker { display: none; }
article summary { font-size: 13px; text-decoration: underline; text-decoration-color: var(--line); text-underline-offset: 3px; }
.event { display: flex; flex-wrap: wrap; gap: 0 8px; align-items: baseline; min-width: 0; overflow-wrap: anywhere; }
pre { margin: 8px 0 0; padding: 10px 12px; border-radius: 10px; background: var(--ground); font: 12px/1.5 ui-monospace, monospace; white-space: pre-wrap; overflow-wrap: anywhere; }
form .event { flex: 1; }
section form { display: flex; flex-wrap: wrap; gap: 8px 12px; align-items: center; justify-content: space-between; }
section label { margin: 0; font-size: 12px; overflow-wrap: anywhere; flex: 1 1 200px; }
section input:not([type=hidden]) { flex: 1 1 160px; width: auto; }
textarea { font: 12px/1.5 ui-monospace, monospace; resize: vertical; }
.quiet { background: var(--ground); padding: 8px 14px; font-size: 14px; margin-left: auto; }
.switch { flex: none; width: 46px; height: 28px; padding: 3px; border-radius: 14px; background: #cbcbcd; transition: background 0.15s; }
.switch::before { content: ""; display: block; width: 22px; height: 22px; border-radius: 50%; background: #fff; transition: transform 0.15s; }
.switch[aria-checked=true] { background: #4faa9f; }
.switch[aria-checked=true]::before { transform: translateX(18px); }
`;

/** Asks for the page anew and exchanges the sections that changed, except for one in which somebody types. */
export const script = `
const refresh = async () => {
  const response = await fetch('/console');
  if (!response.ok) throw new Error(response.statusText);
  const fresh = new DOMParser().parseFromString(await response.text(), 'text/html');
  for (const details of document.querySelectorAll('details[open]')) {
    fresh.getElementById(details.id)?.setAttribute('open', '');
  }
  for (const section of fresh.querySelectorAll('section')) {
    const shown = document.getElementById(section.id);
    const isTyping = shown.contains(document.activeElement) && document.activeElement.matches('input, textarea');
    if (!isTyping && shown.innerHTML !== section.innerHTML) shown.replaceWith(section);
  }
};
setInterval(async () => {
  if (document.hidden) return;
  const isLost = await refresh().then(() => false, () => true);
  document.body.classList.toggle('is-lost', isLost);
}, 2000);
`;
