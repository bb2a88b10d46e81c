/*
 * Joins the screens of the features, and the types of their parameters, into one table by route
 * name. `useScreens` fetches this module with a dynamic import and then swaps its small first
 * record for `screens`; until then, a route other than the first ones shows a spinner. Code needed
 * at the start may import types from here, which vanish when compiled. A static import of a value
 * would bring every feature's screens into the first load.
 */
import { type CameraRoutes, cameraScreens } from 'src/screens/camera';
import { type ConversationRoutes, conversationScreens } from 'src/screens/conversation';
import { type CreateRoomRoutes, createRoomScreens } from 'src/screens/createRoom';
import { type DeveloperRoutes, developerScreens } from 'src/screens/developer';
import { type DirectoryRoutes, directoryScreens } from 'src/screens/directory';
import { type GalleryRoutes, galleryScreens } from 'src/screens/galleries';
import { type HomeRoutes, homeScreens } from 'src/screens/home';
import { type MapRoutes, mapScreens } from 'src/screens/map';
import { type MediaSenderRoutes, mediaSenderScreens } from 'src/screens/mediaSender';
import { type OnboardingRoutes, onboardingScreens } from 'src/screens/onboarding';
import { type PlanningRoutes, planningScreens } from 'src/screens/planning';
import { type ReceiptRoutes, receiptScreens } from 'src/screens/receipts';
import { type ModularFolderDetailsRoutes, modularFolderDetailsScreens } from 'src/screens/records/details';
import { type ModularFolderHistoryRoutes, modularFolderHistoryScreens } from 'src/screens/records/history';
import { type ImportChecklistTemplateRoutes, importChecklistTemplateScreens } from 'src/screens/records/importTemplate';
import { type ModularFoldersRoutes, modularFoldersScreens } from 'src/screens/records/list';
import { type RoomSchemaVisibilityRoutes, roomSchemaVisibilityScreens } from 'src/screens/records/schemaVisibility';
import { type RoomInformationRoutes, roomInformationScreens } from 'src/screens/roomInformation';
import { type RoomSelectionRoutes, roomSelectionScreens } from 'src/screens/roomSelection';
import { type SignInRoutes, signInScreens } from 'src/screens/signIn';
import { type WebViewRoutes, webViewScreens } from 'src/screens/webView';
import type { ScreenRecords } from './types';

export { MiniMediaCarousel } from 'src/screens/conversation/carousels/MiniMediaCarousel';
export { ModularFolderCarousel } from 'src/screens/conversation/carousels/ModularFolderCarousel';

/**
 * Every screen of the app by the name of its route. A feature joins in by a line in each of the two records; the stack
 * that shows the route names it too.
 */
export type AppRoutes = CameraRoutes &
  ConversationRoutes &
  CreateRoomRoutes &
  DeveloperRoutes &
  DirectoryRoutes &
  GalleryRoutes &
  HomeRoutes &
  MapRoutes &
  ImportChecklistTemplateRoutes &
  MediaSenderRoutes &
  ModularFolderDetailsRoutes &
  ModularFolderHistoryRoutes &
  ModularFoldersRoutes &
  OnboardingRoutes &
  PlanningRoutes &
  ReceiptRoutes &
  RoomInformationRoutes &
  RoomSchemaVisibilityRoutes &
  RoomSelectionRoutes &
  SignInRoutes &
  WebViewRoutes;

/**
 * The annotation demands an entry for each route of `AppRoutes`, so a feature that is named in the
 * type but not spread here doesn't compile. The reverse passes unnoticed, since TypeScript doesn't
 * look for surplus properties in a spread. Route names must differ between features: of two equal
 * ones, the later spread wins without an error. This record replaces the first one as a whole, so
 * the screens the app begins with must be the same components here, or React would mount them anew
 * at the swap.
 */
export const screens: ScreenRecords<AppRoutes> = {
  ...cameraScreens,
  ...conversationScreens,
  ...createRoomScreens,
  ...developerScreens,
  ...directoryScreens,
  ...galleryScreens,
  ...homeScreens,
  ...mapScreens,
  ...importChecklistTemplateScreens,
  ...mediaSenderScreens,
  ...modularFolderDetailsScreens,
  ...modularFolderHistoryScreens,
  ...modularFoldersScreens,
  ...onboardingScreens,
  ...planningScreens,
  ...receiptScreens,
  ...roomInformationScreens,
  ...roomSchemaVisibilityScreens,
  ...roomSelectionScreens,
  ...signInScreens,
  ...webViewScreens,
};
