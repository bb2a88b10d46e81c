import type { Page } from '@playwright/test';

export type Point = { readonly x: number; readonly y: number };

/** A finger on the screen: its touches are the browser's own, so they scroll and press as a person's do. */
export class Finger {
  private at: Point = { x: 0, y: 0 };

  private constructor(private readonly send: (type: string, point?: Point) => Promise<unknown>) {}

  static async of(page: Page): Promise<Finger> {
    const session = await page.context().newCDPSession(page);
    return new Finger((type, point) =>
      session.send('Input.dispatchTouchEvent', { type: type as 'touchMove', touchPoints: point ? [{ ...point }] : [] }),
    );
  }

  async down(point: Point): Promise<void> {
    this.at = point;
    await this.send('touchStart', point);
  }

  /** Moves there in as many frames as the time has. */
  async move(to: Point, milliseconds = 160): Promise<void> {
    const from = this.at;
    const startedAt = performance.now();
    for (let share = 0; share < 1; ) {
      await new Promise((resolve) => setTimeout(resolve, 8));
      share = Math.min(1, (performance.now() - startedAt) / milliseconds);
      this.at = { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
      await this.send('touchMove', this.at);
    }
  }

  async up(): Promise<void> {
    await this.send('touchEnd');
  }

  async drag(from: Point, to: Point, milliseconds?: number): Promise<void> {
    await this.down(from);
    await this.move(to, milliseconds);
    await this.up();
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
