/** What is used of a package that comes without types. */
declare module 'opentype.js' {
  export type Font = {
    getAdvanceWidth(text: string, fontSize: number): number;
    getPath(text: string, x: number, y: number, fontSize: number): { toPathData(decimalPlaces: number): string };
  };
  export function parse(file: ArrayBuffer): Font;
}
