import type { ReactNode } from 'react';
import type { ModularRecordProperty } from 'shared/core/domain/record/types';
import type { SchemaColumn, ZColumnType } from 'shared/core/domain/schema';
import type { User } from 'shared/core/domain/user';

export type PillContext = {
  /** By user id. Nobody else is named. */
  poolMembers: Readonly<Record<string, User>>;
  currencyCode?: string;
};

export type PillDisplayOptions = { displayUserAcronym?: boolean; coloredPastDate?: boolean };

export type PillRendererProps<Type extends ZColumnType> = {
  schemaColumn: SchemaColumn<Type>;
  recordProperty?: ModularRecordProperty<Type>;
  extraContext: PillContext;
  displayOptions?: PillDisplayOptions;
};

/** Draws the value of a column, or nothing where there is none to show. A plain function: hooks have no place in it. */
export type PillRenderer<Type extends ZColumnType = ZColumnType> = (props: PillRendererProps<Type>) => ReactNode;
