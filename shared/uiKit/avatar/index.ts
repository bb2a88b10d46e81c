export { Avatar, type AvatarContent, AvatarContentRenderer, type AvatarProps } from './Avatar';
export {
  AVATAR_CONTAINER_LARGE,
  AVATAR_CONTAINER_MEDIUM,
  AVATAR_CONTAINER_SMALL,
  getStylesForSizeAndType,
} from './geometry';
