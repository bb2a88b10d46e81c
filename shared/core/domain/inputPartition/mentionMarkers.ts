import { i18n } from '../../localisation';
import { type CursorSelection, Span } from './span';

export type GetUsername = (userId: string) => string;

/** Either way the mention ends. "unlink" leaves its characters in the text, "remove" takes out those named. */
export type ContentUpdate = { type: 'unlink' } | { type: 'remove'; rangeToRemove: Span };

let lastId = 0;

/**
 * The characters of a text that stand for a mention. They stay as they were written: a name that changes or loads later
 * would no longer fit the stretch that the marker covers, and take part of the words behind it along.
 */
export abstract class MentionMarker {
  abstract readonly type: string;
  readonly id: string;

  constructor(
    public anchorIndex: number,
    private readonly text: string,
  ) {
    lastId += 1;
    this.id = `mention-${lastId}`;
  }

  renderText(): string {
    return this.text;
  }

  getLength(): number {
    return this.text.length;
  }

  getRange(): Span {
    return new Span(this.anchorIndex, this.anchorIndex + this.getLength());
  }

  offsetAnchor(amount: number): void {
    this.anchorIndex += amount;
  }

  /**
   * Says what becomes of the mention after an edit of a part of it. Erasing its end from right behind it erases all of
   * it, as if it were one character; whatever else is done to it makes it plain text.
   */
  updateContent(localRange: Span, insertedText: string, { start, end }: CursorSelection): ContentUpdate | undefined {
    const isCursorBehind = start === end && end === this.getRange().end;
    const isEndErased = insertedText === '' && localRange.start > 0 && localRange.end === this.getLength();
    if (!isCursorBehind || !isEndErased) return { type: 'unlink' };
    return { type: 'remove', rangeToRemove: new Span(this.anchorIndex, this.anchorIndex + localRange.start) };
  }
}

export class UserMentionMarker extends MentionMarker {
  readonly type = 'user-mention';

  constructor(
    anchorIndex: number,
    readonly userId: string,
    getUsername: GetUsername,
  ) {
    super(anchorIndex, `@${getUsername(userId)}`);
  }
}

export class EveryoneMentionMarker extends MentionMarker {
  readonly type = 'everyone-mention';

  constructor(anchorIndex: number) {
    super(anchorIndex, `@${i18n.t('mentions.atEveryone')}`);
  }
}
