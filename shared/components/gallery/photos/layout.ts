import type { MiniImage } from 'shared/core/domain/miniMedia';
import { getMediaMonths, type MonthSection } from '../months';

export type GalleryConstraints = {
  /** At which widths are measured, and of a row that isn't stretched. */
  readonly defaultHeight: number;
  readonly maxHeight: number;
  /** No row is closed with fewer photos. */
  readonly minImageCountPerLine: number;
};

export const DEFAULT_PHOTO_GALLERY_CONSTRAINTS: GalleryConstraints = {
  defaultHeight: 125,
  maxHeight: 210,
  minImageCountPerLine: 2,
};

/** Between two photos of a row, and below every one. */
export const MARGIN_BETWEEN_IMAGES = 4;
/** A photo that is longer shows its middle. */
const LONGEST_SIDE = 1.5;
/** By so much the last row of a month may miss the width and still be stretched. */
const LAST_ROW_TOLERANCE = 20;

type Size = { readonly width: number; readonly height: number };

export type PhotoLine = { readonly lineHeight: number; readonly images: readonly MiniImage[] };
export type PhotoMonth = MonthSection<PhotoLine>;
export type SortedGallery = {
  readonly sortedMonths: readonly PhotoMonth[];
  /** In the order in which they are shown. */
  readonly sortedMedias: readonly MiniImage[];
};

/** What shows of a preview, in its own pixels. Without a size it's a square. */
export function getGalleryImageSize(size: Partial<Size> | undefined): Size {
  if (!size?.width || !size.height) return { width: 1, height: 1 };
  const height = Math.min(size.height, LONGEST_SIDE * size.width);
  return { width: Math.min(size.width, LONGEST_SIDE * height), height };
}

export function getWidthAtHeight({ preview }: MiniImage, lineHeight: number): number {
  const { width, height } = getGalleryImageSize(preview.size);
  return (width * lineHeight) / height;
}

type Row = { images: MiniImage[] /** Of the photos alone. */; width: number };

function fillRows(images: readonly MiniImage[], constraints: GalleryConstraints, usableWidth: number): Row[] {
  let row: Row = { images: [], width: 0 };
  const rows = [row];
  for (const image of images) {
    const width = getWidthAtHeight(image, constraints.defaultHeight);
    const isFitting = row.width + width <= usableWidth - MARGIN_BETWEEN_IMAGES * (row.images.length + 1);
    if (!isFitting && row.images.length >= constraints.minImageCountPerLine) {
      row = { images: [], width: 0 };
      rows.push(row);
    }
    row.images.push(image);
    row.width += width;
  }
  return rows;
}

/** Stretches or shrinks the row to the width. A last row that would stay much shorter isn't stretched at all. */
function getLineHeight({ images, width }: Row, isLast: boolean, constraints: GalleryConstraints, usableWidth: number) {
  const { defaultHeight, maxHeight } = constraints;
  const available = usableWidth - MARGIN_BETWEEN_IMAGES * (images.length - 1);
  const height = Math.min((defaultHeight * available) / width, maxHeight);
  const missing = available - (width * height) / defaultHeight;
  return isLast && missing > LAST_ROW_TOLERANCE ? defaultHeight : height;
}

/** The photos by month in rows as wide as the gallery, the newest first. */
export function sortGallery(
  medias: readonly MiniImage[],
  constraints: GalleryConstraints,
  usableWidth: number,
): SortedGallery {
  if (usableWidth <= 0) return { sortedMonths: [], sortedMedias: [] };
  const months = getMediaMonths(medias);
  return {
    sortedMonths: months.map((month) => ({
      ...month,
      data: fillRows(month.data, constraints, usableWidth).map((row, index, rows) => ({
        images: row.images,
        lineHeight: getLineHeight(row, index === rows.length - 1, constraints, usableWidth),
      })),
    })),
    sortedMedias: months.flatMap(({ data }) => data),
  };
}
