import type { User } from 'shared/core/domain/user';

const LENGTH = 3;

/** Two words of letters at most. Only these signs part them: a double name is one word. */
const words = /([a-z]+)(?:[\s|_]+([a-z]+))?/i;

/** Three letters for a person, where there is no room for a name. */
export function buildUserAcronym(
  user: Pick<User, 'firstName' | 'lastName' | 'username'> | undefined,
): string | undefined {
  if (!user) return undefined;
  const { username } = user;
  const hasName = Boolean(user.firstName || user.lastName);
  const [, firstName, lastName] = hasName
    ? [username, user.firstName, user.lastName]
    : (words.exec(username ?? '') ?? []);
  if (!firstName) return undefined;
  return (
    lastName ? `${firstName.slice(0, 1)}${lastName.slice(0, LENGTH - 1)}` : firstName.slice(0, LENGTH)
  ).toUpperCase();
}
