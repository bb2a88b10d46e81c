/** The initials of the first word or two, in capitals. Empty for a name without a plain letter or digit. */
export function buildPoolAcronym(name: string): string {
  const [, first = '', second = ''] = /([a-zA-Z0-9]+)(?:[\s_-]+([a-zA-Z0-9]+))?/.exec(name) ?? [];
  return (first.charAt(0) + second.charAt(0)).toUpperCase();
}
