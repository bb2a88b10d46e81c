/*
 * Measures how evenly lists scroll with the processor slowed down four times, and prints the
 * figures without asserting anything.
 */
import { expect, test } from '/work/main/e2e/support/gallery';
// The index keeps the titles of the three equal stories apart.
for (const [i, story] of ['selectionList/bare', 'selectionList/long', 'selectionList/long', 'selectionList/long'].entries())
test(story + i, async ({ page, openStory }) => {
  await openStory(story);
  const session = await page.context().newCDPSession(page);
  await page.waitForTimeout(300);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 }); 
  await page.evaluate(() => { const w = window as any; w.frames = []; let last = performance.now(); const f = (n: number) => { w.frames.push(n - last); last = n; requestAnimationFrame(f); }; requestAnimationFrame(f); });
  await session.send('Input.synthesizeScrollGesture', { x: 195, y: 600, yDistance: -6000, speed: 2500, gestureSourceType: 'mouse' } as any);
  // Sorted frame times give the median, the 95th percentile and the share within 17 ms: of 100
  // frames, entries 50 and 95.
  const r = await page.evaluate(() => { const f = (window as any).frames.slice(2).sort((a: number, b: number) => a - b); return [f.length, f[f.length >> 1], f[Math.floor(f.length * 0.95)], f.filter((x: number) => x <= 17).length / f.length]; });
  console.log(story, r.map((x: number) => x.toFixed(2)).join(' '));
});
