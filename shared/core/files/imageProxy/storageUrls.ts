import { getHostUrl } from '../../runtime/environment';

const cloudStorage = 'https://storage.googleapis.com/';

/** How the addresses of the app's own storage begin: at the cloud service that holds the files, and at its own domain. */
export const getStorageUrlsByEnv = () =>
  ({
    prod: { crossDomain: `${cloudStorage}zelfor/`, intraDomain: 'https://storage.zelfor.example/' },
    preprod: { crossDomain: `${cloudStorage}zelfor-preprod/`, intraDomain: 'https://storage.preprod.zelfor.example/' },
    dev: { crossDomain: `${cloudStorage}zelfor-dev/`, intraDomain: 'https://storage.dev.zelfor.example/' },
    local: { crossDomain: cloudStorage, intraDomain: `${getHostUrl()}/storage/` },
  }) as const;

let prefixes: readonly string[] | undefined;

/** Whether a file of the app's own storage is at this address, of whichever deployment. */
export function isZelforUrl(url: string): boolean {
  prefixes ??= Object.values(getStorageUrlsByEnv()).flatMap(({ crossDomain, intraDomain }) => [
    crossDomain,
    intraDomain,
  ]);
  return prefixes.some((prefix) => url.startsWith(prefix));
}
