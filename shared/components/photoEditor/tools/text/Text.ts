import type { DrawCommand } from 'platform/pictureCanvas';
import type { ImageSize } from 'shared/core/domain/attachment';
import { type Engine, EngineEvents, getBackground, type Point, Replayable } from '../../engine';
import { Transform } from '../../machinery';
import {
  BACKGROUND_RADIUS,
  BASELINE,
  FONT_SIZE,
  getFontFamilyFromStrokeWidth,
  LINE_HEIGHT,
  TEXT_BACKGROUND_PADDING,
} from './look';
import { TextElement } from './TextElement';

type TextStorage = {
  /** Somebody is writing it. */
  editing: boolean;
  /** Its place is a line's size below its top. */
  transform: Transform;
  /** Of the text alone, as the canvas has laid it out. */
  size: ImageSize;
};

type TextEvent = { type: 'apply'; text: string; position: Point };

/** Writes on the photo. It begins with its input, not with a touch of the canvas. */
export class Text extends Replayable<TextStorage> {
  static readonly toolName = 'text';
  static readonly Render = TextElement;

  static override initializeStorage(): TextStorage {
    return { editing: false, transform: Transform.getSharedDefaultTransform(), size: { width: 0, height: 0 } };
  }

  text = '';

  override onToolSelected(): void {
    // Colours and widths are meant for what is being written.
    this.hasReceivedAtLeastOneTouchEvent = true;
    this.enterEditMode();
  }

  /** Goes on with the words that were being typed when the editor left the screen. */
  static resume(engine: Engine): void {
    if (!engine.writing) return;
    const written = engine.items.get(engine.writing.id);
    if (written instanceof Text) written.enterEditMode();
    else engine.selectTool(Text);
  }

  type(text: string): void {
    this.engine.writing = { id: this.id, text };
    this.engine.rerender();
  }

  enterEditMode(): void {
    this.storage.editing = true;
    this.engine.rerender();
  }

  exitEditMode(): void {
    this.storage.editing = false;
    this.engine.writing = undefined;
    this.engine.selectTool(this.engine.defaultTool);
  }

  delete(): void {
    this.exitEditMode();
    this.publish(EngineEvents.RemoveTool(this.id));
    this.engine.select(undefined);
  }

  /** Takes over what was written, and for a new text the place of the input that it was written in. */
  onValue(input: Point, text: string): void {
    const isNew = this.text === '';
    if (text === '') {
      if (isNew) this.exitEditMode();
      else this.delete();
      return;
    }
    if (isNew) {
      this.storage.transform.setPosition({
        x: input.x + TEXT_BACKGROUND_PADDING,
        y: input.y + FONT_SIZE + TEXT_BACKGROUND_PADDING,
      });
    }
    this.text = text;
    this.exitEditMode();
    this.apply();
  }

  apply(): void {
    this.publish({ type: 'apply', text: this.text, position: this.storage.transform.position });
    this.engine.select(this.id);
  }

  override play(event: TextEvent): void {
    if (event.type !== 'apply') return;
    this.text = event.text;
    this.storage.transform.setPosition(event.position);
  }

  override toDeclarative(canvas: DrawCommand[], scale: number): void {
    const { transform, size, color, strokeWidth } = this.storage;
    const { x } = transform.position;
    const top = transform.position.y - FONT_SIZE;
    const padding = TEXT_BACKGROUND_PADDING;
    // A little more room than on the canvas, behind the text and below it.
    const [width, height] = [size.width + 3 * padding, size.height + 3 * padding];
    const box = [x - padding, top - padding, width, height, BACKGROUND_RADIUS].map((value) => value * scale);
    canvas.push(
      ['beginPath'],
      ['fillStyle', getBackground(color)],
      ['roundRect', ...box],
      ['fill'],
      ['fillStyle', color],
      ['font', `${FONT_SIZE * scale}px ${getFontFamilyFromStrokeWidth(strokeWidth)}`],
      ...this.text
        .split('\n')
        .map((line, row): DrawCommand => ['fillText', line, x * scale, (top + row * LINE_HEIGHT + BASELINE) * scale]),
    );
  }
}
