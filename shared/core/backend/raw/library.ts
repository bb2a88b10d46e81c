/*
 * Describes the documents of the schema library: ready-made schemas with their presentation and
 * report templates, and the list of tags. A schema holds only the ids of its tags, whose names and
 * languages stand in `RawSchemaLibraryTags`.
 */
import type { RawReportFormat, RawSection } from './schema';
import type { RawFile, RawTimestamp } from './value';

/**
 * Check `variant` before reading further: only a custom template has a `name` and a `file`, and
 * its format lies inside `file`.
 */
type RawLibraryReportTemplate = { updatedAt: RawTimestamp } & (
  | { variant: 'default'; format: RawReportFormat }
  | { variant: 'custom'; name: string; file: { file: RawFile; format: RawReportFormat } }
);

export type RawLibraryPresentation = {
  description: string;
  /**
   * May be null as well as absent, so readers have to handle both.
   */
  coverPicture?: RawFile | null;
  video?: { type: 'youtube'; id: string; url: string } | null;
  sampleReport?: RawFile | null;
};

/** A ready-made schema that pools can take over. */
export type RawLibrarySchema = {
  name: string;
  icon: string;
  enabled: boolean;
  index: number;
  language: string;
  /** Twenty zeros: open to every company. */
  companyId: string;
  tags?: readonly { id: string }[];
  definition: RawSection;
  highlightedCheckbox?: string;
  presentation: RawLibraryPresentation;
  reportTemplates?: readonly RawLibraryReportTemplate[];
  updatedAt: RawTimestamp;
};

export type RawSchemaLibraryTags = {
  order: readonly { id: string; name: string; language: string; updatedAt: RawTimestamp }[];
};
