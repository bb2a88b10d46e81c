import { diffText } from './diffText';
import type { ContentUpdate, MentionMarker } from './mentionMarkers';
import { type CursorSelection, Span } from './span';

export type Segment =
  | { readonly id: string; readonly type: 'text'; readonly text: string }
  | { readonly id: string; readonly type: 'marker'; readonly marker: MentionMarker };

/** A text that is being edited, with the mentions in it. It has one owner and changes in place. */
export class MarkedText {
  selection: CursorSelection = { start: 0, end: 0 };

  constructor(
    private text = '',
    private markers: MentionMarker[] = [],
  ) {}

  getMarkers(): readonly MentionMarker[] {
    return this.markers;
  }

  setTextAndMarkers(text = '', markers: MentionMarker[] = []): void {
    this.text = text;
    this.markers = markers;
  }

  asText(): string {
    return this.text;
  }

  asSegments(): Segment[] {
    const segments: Segment[] = [];
    let position = 0;
    const addText = (end: number, ordinal: number) => {
      const text = this.text.slice(position, end);
      if (text) segments.push({ id: `text-${ordinal}`, type: 'text', text });
    };
    const sorted = [...this.markers].sort((one, other) => one.anchorIndex - other.anchorIndex);
    for (const [ordinal, marker] of sorted.entries()) {
      const { start, end } = marker.getRange();
      addText(start, ordinal);
      segments.push({ id: marker.id, type: 'marker', marker });
      position = end;
    }
    addText(this.text.length, sorted.length);
    return segments;
  }

  updateSelection(start: number, end: number): void {
    this.selection = { start, end };
  }

  /**
   * Takes the whole new content of the input. Returns how far the cursor has to move from where it stood before the
   * edit, or 0 when the input has it in the right place.
   */
  ingestText(text: string): number {
    const differences = diffText(this.text, text, this.selection);
    this.text = text;
    let position = 0;
    let cursor = 0;
    let cursorOffset = 0;
    for (const { length, added, removed, value = '' } of differences) {
      if (removed) cursorOffset += this.followRemoval(new Span(position, position + length));
      else if (added) this.followInsertion(position, value);
      if (!removed) position += length;
      if (added) cursor = position;
    }
    // Some inputs report it later, or not at all when a keyboard writes whole words.
    if (cursorOffset !== 0) cursor = this.selection.start + cursorOffset;
    this.updateSelection(cursor, cursor);
    return cursorOffset;
  }

  addMarker(marker: MentionMarker): void {
    const { anchorIndex } = marker;
    const text = marker.renderText();
    this.followInsertion(anchorIndex, text);
    this.markers.push(marker);
    this.text = this.text.slice(0, anchorIndex) + text + this.text.slice(anchorIndex);
  }

  /** Its characters become plain text. */
  unlinkMarker(marker: MentionMarker): void {
    const index = this.markers.indexOf(marker);
    if (index >= 0) this.markers.splice(index, 1);
  }

  addTextAtIndex(text: string, index: number): void {
    this.text = this.text.slice(0, index) + text + this.text.slice(index);
    this.followInsertion(index, text);
  }

  removeTextInRange(range: Span): void {
    this.text = this.text.slice(0, range.start) + this.text.slice(range.end);
    this.followRemoval(range);
  }

  getMarkerAtIndex(index: number): MentionMarker | undefined {
    return this.markers.find((marker) => marker.getRange().includesValueExclusively(index));
  }

  /** For diagnostics: to be read right below the text. */
  selectionAsSubText(): string {
    const { start, end } = this.selection;
    const indent = this.text.slice(0, start).replace(/\S/g, ' ');
    return indent + (start === end ? '|' : this.text.slice(start, end).replace(/./g, '^'));
  }

  private followInsertion(position: number, text: string): void {
    if (!text) return;
    for (const marker of [...this.markers]) {
      const range = marker.getRange();
      if (range.includesValueExclusively(position)) {
        this.updateMarker(marker, new Span(position, position + text.length), text);
      }
      if (position <= range.start) marker.offsetAnchor(text.length);
    }
  }

  /** Returns how far the cursor has to move because mentions went as a whole. */
  private followRemoval(removed: Span): number {
    if (removed.length() === 0) return 0;
    const remains: Span[] = [];
    let cursorOffset = 0;
    for (const marker of [...this.markers]) {
      const range = marker.getRange();
      const isTouched =
        range.includesValueExclusively(removed.start) ||
        range.includesValueExclusively(removed.end) ||
        (removed.start <= range.start && removed.end >= range.end);
      const update = isTouched ? this.updateMarker(marker, removed, '') : undefined;
      if (update?.type === 'remove') {
        remains.push(update.rangeToRemove);
        if (removed.start <= this.selection.start) cursorOffset -= range.length();
      }
      if (removed.start <= range.start) marker.offsetAnchor(-removed.length());
    }
    // Not before every marker has followed the first removal: the positions of the two don't go together.
    for (const range of remains) this.removeTextInRange(range);
    return cursorOffset;
  }

  private updateMarker(marker: MentionMarker, changed: Span, insertedText: string): ContentUpdate | undefined {
    const { start, end } = marker.getRange();
    const localRange = new Span(Math.max(start, changed.start) - start, Math.min(end, changed.end) - start);
    const update = marker.updateContent(localRange, insertedText, this.selection);
    if (update) this.unlinkMarker(marker);
    return update;
  }
}
