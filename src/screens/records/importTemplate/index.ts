/*
 * Ties the route name ImportChecklistTemplate, which the menu of the records list navigates to, to
 * its screen and params.
 */
import type { ScreenRecords } from 'src/navigation';
import { type ImportChecklistTemplateParams, ImportChecklistTemplateScreen } from './ImportChecklistTemplateScreen';

/**
 * The key has to match the name given to navigate, and the params what the screen reads from its
 * route.
 */
export type ImportChecklistTemplateRoutes = { ImportChecklistTemplate: ImportChecklistTemplateParams };

export const importChecklistTemplateScreens: ScreenRecords<ImportChecklistTemplateRoutes> = {
  ImportChecklistTemplate: ImportChecklistTemplateScreen,
};
