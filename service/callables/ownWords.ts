/** Answers that are not of the list are marked: the app shows a listed one translated, and any other as it was typed. */
export const markOwnWords = (listed: readonly string[], answer: string): string =>
  listed.includes(answer) ? answer : `other:${answer}`;
