import type { DynamicLink } from './contract';

/**
 * A dynamic link carries the address that it leads to in its query, beside the campaign that it belongs to:
 * "https://…/?link=https%3A%2F%2F…&utm_source=mail". Nothing for any other address.
 */
export function readDynamicLink(address: string): DynamicLink | undefined {
  const query = new URLSearchParams(/\?([^#]*)/.exec(address)?.[1]);
  const url = query.get('link');
  if (!url || !/^[a-z][\w.+-]*:\/\//i.test(url)) return undefined;
  const utmParameters = [...query].filter(([name]) => name.startsWith('utm_'));
  return { url, utmParameters: Object.fromEntries(utmParameters) };
}
