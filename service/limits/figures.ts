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
  /** Only squares that nobody has looked at lately: some twenty for each move. */
  'draw maps': { amount: 20_000, within: 10 * minute },
  /** Some four for each search, one for each move of a map. A real service wants money for every one. */
  'look for places': { amount: 3000, within: 10 * minute },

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
  work: { amount: 10 * second, within: 50 * second },
} as const;

/** What may be there at the same time. */
export const most = {
  /** Of everybody. Beyond so many the oldest goes that nobody holds open. */
  allConnections: 10_000,
  /** Of one person, or of strangers at one network address. Each tab has one, and so has what broke off a minute ago. */
  connections: 30,
  /** On one connection: the app has some dozen, and for a moment one for each document that it reads. */
  targets: 3000,
  /** Over all targets of a connection: workspaces with thousands of rooms, members and records have some ten thousand. */
  heldDocuments: 300_000,
  /** In characters. Whoever comes back asks for everything again, before having read any answer. */
  waitingRequests: 3_000_000,
  /** In characters, for all connections that don't read what they asked for. */
  unread: 200_000_000,
  /** Answers without an end, at one network address. Each open app has two. */
  streams: 2000,
  /** In bytes, on such an answer that nobody reads. */
  unreadStream: 1_000_000,
  /** In bytes, of requests from one network address that are still coming in: dozens of photos. */
  incoming: 200_000_000,
} as const;
