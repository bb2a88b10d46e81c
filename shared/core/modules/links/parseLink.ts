/*
 * Turns a link into the one action it asks for, or into undefined. The first part of the path
 * decides between sign-in and invitation, and any other link is searched for campaign parameters.
 */
import type { DynamicLink } from 'platform/links/contract';
import type { UtmParams } from '../app/types';

export type ParsedLink =
  | { readonly route: 'Auth'; readonly token: string; readonly poolId?: string }
  | { readonly route: 'Invite'; readonly key: string }
  | { readonly route: 'Utm'; readonly utmParams: UtmParams };

function readUrl(link: string): URL | undefined {
  try {
    return new URL(link);
  } catch {
    return undefined;
  }
}

/** Nothing for a link that asks for no action, such as one that opens a screen. */
export function parseLink(link: string, utmParameters: DynamicLink['utmParameters'] = {}): ParsedLink | undefined {
  const url = readUrl(link);
  if (!url) return undefined;
  // Of a parameter given twice the last one counts.
  const query = new Map(url.searchParams);
  // "/invites/pool/ABC" splits into "", "invites", "pool" and "ABC". The third part is skipped, so
  // "/invites/ABC" has no key.
  const [, place, , key] = url.pathname.split('/');

  if (place === 'auth') {
    const token = query.get('token');
    return token ? { route: 'Auth', token, poolId: query.get('poolId') } : undefined;
  }
  if (place === 'invites') return key ? { route: 'Invite', key } : undefined;

  const read = (name: keyof UtmParams) => utmParameters[name] ?? query.get(name);
  const utmParams: UtmParams = {
    utm_campaign: read('utm_campaign'),
    utm_content: read('utm_content'),
    utm_medium: read('utm_medium'),
    utm_source: read('utm_source'),
    utm_term: read('utm_term'),
  };
  // Fields that are all missing or empty make no campaign, so the one stored before isn't
  // overwritten.
  return Object.values(utmParams).some(Boolean) ? { route: 'Utm', utmParams } : undefined;
}
