/** A stretch of a text. Positions count 16-bit code units, as text inputs do; the end is excluded. */
export class Span {
  constructor(
    readonly start: number,
    readonly end: number,
  ) {}

  length(): number {
    return this.end - this.start;
  }

  /** False at either end: there the text can change without the stretch changing. */
  includesValueExclusively(index: number): boolean {
    return this.start < index && index < this.end;
  }
}

/** What is selected in a text input. A cursor starts where it ends. */
export type CursorSelection = { readonly start: number; readonly end: number };
