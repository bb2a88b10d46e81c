const second = 1000;
const minute = 60 * second;
const day = 24 * 60 * minute;

/**
 * So much may be used at once, and comes back evenly over the time given. People at work meet none of these limits, nor
 * does a phone that sends what a day without network has left it.
 */
export const limits = {
  // By network address, which a whole building site may share: several hundred people on their first morning.
  /** Each try takes 40 ms in which nobody else is served. */
  'try passwords': { amount: 200, within: 10 * minute },
  /** The answer says whether somebody has an account, so that whole lists could be asked for. */
  'look for accounts': { amount: 300, within: 10 * minute },
  'create accounts': { amount: 200, within: 10 * minute },
  /** Each costs money. */
  'send codes': { amount: 200, within: 10 * minute },
  'send mails': { amount: 100, within: 10 * minute },
  /** Of the app's own events: a busy phone has some hundred. */
  'report events': { amount: 30_000, within: 10 * minute },

  // By network address and the person whom it is about: a stranger elsewhere uses up nothing of the owner's.
  'try a password of one person': { amount: 10, within: 10 * minute },
  'send codes to one person': { amount: 10, within: 10 * minute },
  'send mails to one person': { amount: 10, within: 10 * minute },

  // By person.
  /** A company's address book, once. */
  'invite by text message': { amount: 300, within: day },
  'report messages': { amount: 50, within: day },
  /**
   * In milliseconds of the process, which works for one at a time. The first screen of a workspace with thousands of
   * rooms takes about one second; whoever goes on for long gets a fifth.
   */
  work: { amount: 5 * second, within: 25 * second },
} as const;
