export type Delta = { dx: number; dy: number };

/** How far a finger has gone since it was last looked at. */
export class DeltaState {
  private lastX = 0;
  private lastY = 0;

  update(x: number, y: number): void {
    this.lastX = x;
    this.lastY = y;
  }

  compute = (x: number, y: number): Delta => ({ dx: x - this.lastX, dy: y - this.lastY });
}
