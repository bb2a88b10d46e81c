/** What the app's screens are made of. They take it all from here, but for the hooks and the durations of animations. */

export {
  BaseActionCard,
  DetailedActionCard,
  highlightOnFocus,
  LabelledActionCard,
  LabelWithIcon,
  SummarizedActionCard,
} from './actionCard';
export { ActionFooter, type ActionFooterProps } from './actionFooter';
export {
  ActionSheet,
  ActionSheetContent,
  ActionSheetDefinition,
  ActionSheetGroup,
  ActionSheetHost,
  ActionSheetItem,
  ActionSheetSeparator,
} from './actionSheet';
export {
  AVATAR_CONTAINER_LARGE,
  AVATAR_CONTAINER_MEDIUM,
  AVATAR_CONTAINER_SMALL,
  Avatar,
  type AvatarProps,
} from './avatar';
export { Button, type ButtonProps } from './button';
export {
  betterMemo,
  CAROUSEL_UI_BACKGROUND,
  CAROUSEL_UI_SHOW_HIDE_MS,
  Carousel,
  type CarouselHandle,
  CarouselIconButton,
  CarouselUI,
  CarouselUtils,
  IdentifiableElements,
  ImageManipulation,
  useCarousel,
  useCarouselIsFocused,
  useCarouselOpenClose,
  useCarouselShouldRender,
  useLayoutMeasurer,
  useWidthMeasurer,
} from './carousel';
export {
  addContextMenuListener,
  ContextMenu,
  ContextMenuProvider,
  ContextMenus,
  ContextMenuView,
  ImperativeActionContextMenu,
  type MenuAction,
  makeAnchorFromEvent,
  useContextMenuListener,
} from './contextMenu';
export { DateTimePicker, type DateTimePickerProps } from './dateTimePicker';
export { ZDialog, ZDialogContent, ZDialogFrame, ZDialogSize, ZPopup } from './dialog';
export { EmptyState, type EmptyStateType } from './emptyState';
export {
  ComplexHeaderLayout,
  DefaultLayoutHeader,
  HeaderIconButton,
  HeaderIconButtonWithDot,
  HeaderSide,
  SimpleHeaderLayout,
  TrackedHeaderIconButton,
  withOnPressTracking,
} from './header';
export { useBooleanFromSharedValue, useMaxSafeAreaInsets } from './hooks';
export { getFontIcon, Icon, IconAsText, type IconName, type IconProps, selectionJson } from './icons';
export {
  getClosestImage,
  getStorageUrlsByEnv,
  Image,
  type ImageFormat,
  type ImageLoadEvent,
  type ImageProps,
  ImageProxyBuilder,
  type ImageSize,
  type ImageSource,
  imageFormats,
  isZelforUrl,
  type PreferredSizeName,
  preferredSizeByName,
  preferredSizeNameKeys,
} from './image';
export {
  ActionGroup,
  actionGroupStyleObject,
  Box,
  Callout,
  HideWhenKeyboard,
  Identity,
  KeyboardAvoidingView,
  ListCell,
  PaddedSafeAreaView,
  SlidePanel,
} from './layout';
export {
  ActionSheetLayoutContent,
  ActionSheetOption,
  ActionSheetOptionGroup,
  type ActionSheetOptionRecord,
  ActionSheetTitle,
  FreeActionSheet,
  LegacyActionSheet,
  SafeActionSheetContent,
} from './legacyActionSheet';
export { Collapsible, FadeIn, SlideIn } from './motion';
export {
  getDirectionFromIndexes,
  getNewSourceIndex,
  getReorderDetails,
  isOrderableListDragItem,
  ORDERABLE_LIST_DRAG_ITEM_TYPE,
  OrderableList,
  orderList,
  ScrollingContainer,
  useDraggingState,
  useDroppableAcceptTypes,
} from './orderableList';
export {
  ExpandableColorPicker,
  FileDropperPicker,
  ItemSelector,
  SimpleOptionButton,
  SimpleOptionListSheet,
  SimpleOptionListSheetComposition,
} from './pickers';
export {
  AbsoluteFillPortal,
  DEFAULT_PORTAL_HOSTNAME,
  Portal,
  PortalHost,
  PortalManagementContext,
  PortalProvider,
  withPortal,
} from './portal';
export { Preloader } from './preloader';
export { Pressable } from './pressable';
export {
  AnimatedGrowingBox,
  ContainedSearchBar,
  ListSearchBar,
  PlainSearchBar,
  SearchBar,
  searchInputStyleObject,
} from './searchBar';
export {
  type CheckerProps,
  generateAvatarProps,
  LoadingFooter,
  LoadMoreErrorFooter,
  NoResultFooter,
  NoRoomForGuestFooter,
  type SelectionListItem,
  ZSelectionList,
  ZSelectionListCell,
  ZSelectionListChecker,
  ZSelectionListItemBasic,
  ZSelectionListItemDetailed,
  ZSelectionListItemDetailedSkeleton,
  ZSelectionListSkeleton,
  ZSelectionListUncontrolled,
} from './selectionList';
export { BOTTOM_SHEET_ANIMATION_DURATION, Sheet, SheetScrollView as ScrollView, useAnimationContext } from './sheet';
export { Skeleton } from './skeleton';
export { Slider, usePossiblySharedValue } from './slider';
export { Stepper, Transition, withDependencyWrapper } from './steps';
export {
  AnimatedText,
  NonAccessibleText,
  StyledNestedText,
  Text,
  type TextProps,
  TextTimer,
  type TextTimerHandle,
} from './text';
export {
  BaseTextInputComponent,
  CompactTextInput,
  DISABLE_AUTOCOMPLETE_PROPS,
  DroppableInput,
  FakeTextInputWithLabel,
  InputFocusContext,
  LimitedTextInput,
  TextInput,
  type TextInputProps,
  TextInputWithAutoSize,
  TextInputWithMatchers,
  useInputFocusContextProviderValue,
} from './textInput';
export {
  alphaHex,
  Color,
  ColorStyle,
  type ColorValue,
  debugBorder,
  ensureValidStyleSheet,
  FontSize,
  getSpacingFromSizeValue,
  IconSize,
  omitFromStyle,
  opacify,
  PixelSize,
  pickFromStyle,
  Radius,
  rainbowColors,
  resolveColor,
  Spacing,
  styleObject,
  webHighlightOnFocus,
  webOnlyStyle,
  withFocusableAttribute,
  withFocusableAttributeWeb,
  ZColors,
} from './theme';
export { AppToast, Toast } from './toast';
export { Trans } from './trans';
export {
  millisecondsToSecondsAndCentiseconds,
  useVideoPlayerContext,
  VideoPlayer,
  VideoPlayerContext,
  type VideoPlayerHandle,
  VideoPlayerSlider,
} from './video';
export { TEXT_INPUT_MAX_HEIGHT, useInputFocusAfterTransition, ZInput, type ZInputProps } from './zInput';
