/** A browser shows the pages of the identity service in windows of their own. */
export const HostedPages = () => null;
