import type { Page } from '@playwright/test';

export type Point = { readonly x: number; readonly y: number };

const FRAME = 16;

/** A finger on the screen: its touches are the browser's own, so they scroll and press as a person's do. */
export class Finger {
  private at: Point = { x: 0, y: 0 };

  private constructor(private readonly send: (type: string, time: number, point?: Point) => Promise<unknown>) {}

  static async of(page: Page): Promise<Finger> {
    const session = await page.context().newCDPSession(page);
    return new Finger((type, time, point) =>
      session.send('Input.dispatchTouchEvent', {
        type: type as 'touchMove',
        timestamp: time / 1000,
        touchPoints: point ? [{ ...point }] : [],
      }),
    );
  }

  async down(point: Point, time = Date.now()): Promise<void> {
    this.at = point;
    await this.send('touchStart', time, point);
  }

  /** Moves there in as many frames as the time has. On a busy machine they come late, but tell when they were due. */
  async move(to: Point, milliseconds = 160, startedAt = Date.now()): Promise<void> {
    const from = this.at;
    const frames = Math.max(1, Math.ceil(milliseconds / FRAME));
    for (let frame = 1; frame <= frames; frame += 1) {
      const share = frame / frames;
      const time = startedAt + milliseconds * share;
      await new Promise((resolve) => setTimeout(resolve, time - Date.now()));
      this.at = { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
      await this.send('touchMove', time, this.at);
    }
  }

  async up(time = Date.now()): Promise<void> {
    await this.send('touchEnd', time);
  }

  async drag(from: Point, to: Point, milliseconds = 160): Promise<void> {
    const startedAt = Date.now();
    await this.down(from, startedAt);
    await this.move(to, milliseconds, startedAt);
    await this.up(startedAt + milliseconds + FRAME);
  }

  async tap(point: Point): Promise<void> {
    await this.down(point);
    await this.up();
  }

  /** As a glove does: the second tap doesn't wait for what a busy phone makes of the first. */
  async tapTwice(point: Point): Promise<void> {
    await Promise.all([this.down(point), this.up(), this.down(point), this.up()]);
  }
}
