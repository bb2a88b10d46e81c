import type { InputPartition } from '../attachment';
import { InputPartitionHelper } from './inputPartitionHelper';
import { MarkedText } from './markedText';
import { EveryoneMentionMarker, type GetUsername, type MentionMarker, UserMentionMarker } from './mentionMarkers';
import { type CursorSelection, Span } from './span';

/** Somebody whom the writer may mention. */
export type AvailableMention = { type: 'everyone' } | { type: 'user'; id: string };

type PotentialMention = { index: number; textBetweenArobaseAndCursor: string };

/** A letter, a digit or "_" right before the "@": an e-mail address is being written. */
const WORD_CHARACTER = /\w/;

/** How long a text that was sent stays in the input. */
const CLEAR_DELAY_MS = 1;

/** The text behind an input in which people can be mentioned. It is created once and changes in place. */
export class MentionAwareText {
  /** Installed by the input; the text also works without one. */
  placeCursor?: (index: number) => void;
  showMentions?: (query: string) => void;
  hideMentions?: () => void;
  /** The input still shows what was sent. */
  isClearing = false;
  /** Where in that somebody has written on. */
  private typedAt?: number;

  constructor(
    private readonly render: () => void,
    private readonly markedText: MarkedText,
    readonly getUsernameFromUserId: GetUsername,
  ) {}

  static fromInputPartition(
    render: () => void,
    partitions: readonly InputPartition[],
    getUsername: GetUsername,
  ): MentionAwareText {
    const { text, markers } = InputPartitionHelper.getTextAndMarkersFromInputPartitions(partitions, getUsername);
    return new MentionAwareText(render, new MarkedText(text, markers), getUsername);
  }

  resetFromInputPartitions(partitions: readonly InputPartition[], getUsername: GetUsername): void {
    const { text, markers } = InputPartitionHelper.getTextAndMarkersFromInputPartitions(partitions, getUsername);
    this.markedText.setTextAndMarkers(text, markers);
    this.render();
  }

  ingestText(text: string): void {
    if (this.isClearing) this.typedAt ??= this.getCursor();
    const cursorOffset = this.markedText.ingestText(text);
    if (cursorOffset !== 0) this.moveCursor(this.getCursor());
    this.displayMentionSelection();
    this.render();
  }

  updateSelection({ start, end }: CursorSelection): void {
    this.markedText.updateSelection(start, end);
    this.displayMentionSelection();
  }

  /** Takes out what is there now. What is typed at the cursor in the moment until then stays. */
  clear(): void {
    const sentText = this.getText();
    this.isClearing = true;
    this.typedAt = undefined;
    setTimeout(() => {
      this.isClearing = false;
      const typed = this.findTyped(sentText);
      this.markedText.removeTextInRange(new Span(typed.end, this.getText().length));
      this.markedText.removeTextInRange(new Span(0, typed.start));
      const cursor = Math.max(0, this.getCursor() - typed.start);
      this.updateSelection({ start: cursor, end: cursor });
      this.render();
    }, CLEAR_DELAY_MS);
  }

  getText(): string {
    return this.markedText.asText();
  }

  getTextLength(): number {
    return this.getText().length;
  }

  getSegments() {
    return this.markedText.asSegments();
  }

  getCursor(): number {
    return this.markedText.selection.start;
  }

  getMarkerForMention(mention: AvailableMention, index: number): MentionMarker {
    return mention.type === 'everyone'
      ? new EveryoneMentionMarker(index)
      : new UserMentionMarker(index, mention.id, this.getUsernameFromUserId);
  }

  /** Leaves the cursor where the writing goes on, behind a space. */
  addMarkerAtIndex(marker: MentionMarker | undefined, index: number): void {
    if (!marker) return;
    this.markedText.addMarker(marker);
    const end = index + marker.getLength();
    const isSpaceMissing = this.getText()[end] !== ' ';
    if (isSpaceMissing) this.markedText.addTextAtIndex(' ', end);
    this.moveCursor(isSpaceMissing ? end + 1 : end);
    this.render();
  }

  /** Puts the mention in the place of the "@" and the letters by which it was looked for. */
  insertMentionAtIndex(mention: AvailableMention, index: number): void {
    const query = this.getPotentialMentionTextAtIndex(index);
    if (query) this.markedText.removeTextInRange(new Span(query.index, index));
    const start = query?.index ?? index;
    this.addMarkerAtIndex(this.getMarkerForMention(mention, start), start);
    if (query) this.hideMentions?.();
  }

  getPotentialMentionTextAtIndex(index: number): PotentialMention | undefined {
    if (this.markedText.getMarkerAtIndex(index)) return undefined;
    const textBefore = this.getText().slice(0, index);
    const arobase = textBefore.lastIndexOf('@');
    if (arobase < 0 || arobase < textBefore.lastIndexOf(' ')) return undefined;
    if (WORD_CHARACTER.test(textBefore.charAt(arobase - 1))) return undefined;
    // That of a mention: whoever stands right behind it has chosen already.
    if (this.markedText.getMarkerAtIndex(arobase + 1)) return undefined;
    return { index: arobase, textBetweenArobaseAndCursor: textBefore.slice(arobase + 1) };
  }

  displayMentionSelection(): void {
    const query = this.getPotentialMentionTextAtIndex(this.getCursor());
    if (query) this.showMentions?.(query.textBetweenArobaseAndCursor);
    else this.hideMentions?.();
  }

  /** Nothing where a keyboard has only corrected what was sent. */
  private findTyped(sentText: string): Span {
    const text = this.getText();
    const start = text.startsWith(sentText) ? sentText.length : (this.typedAt ?? 0);
    const end = text.length - sentText.length + start;
    const isTyped = end > start && text.slice(0, start) + text.slice(end) === sentText;
    return isTyped ? new Span(start, end) : new Span(text.length, text.length);
  }

  private moveCursor(index: number): void {
    this.markedText.updateSelection(index, index);
    this.placeCursor?.(index);
  }
}
