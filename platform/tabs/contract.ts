/** A browser may show the app in several tabs, which share what is stored. */
export interface Tabs {
  /**
   * Does the work when no other tab is at work under this name, and after having heard what the one before had to tell. A
   * tab that stands still keeps nobody waiting for good.
   */
  takeTurn<Result>(name: string, work: () => Promise<Result>): Promise<Result>;
  /** Returns the function that tells the other tabs something. It travels as a copy. */
  connect<News>(name: string, onNews: (news: News) => void): (news: News) => void;
  /** Leaves something to this tab until it releases it or closes. False if another one has it. */
  claim(name: string): Promise<boolean>;
  release(name: string): void;
  /** Tells each time that another tab has ended, in whichever way. Nobody has any more what it had claimed. */
  onOtherEnded(listener: () => void): void;
  /** What the browser calls this tab, also while another one is in front. */
  setTitle(title: string): void;
}
