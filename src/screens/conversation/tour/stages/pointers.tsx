/*
 * Gives each tour stage the text that shows while the arrow points at its element.
 */
import { PointerPage } from '../pages';

export const PhotoStep = () => <PointerPage textKey="conversationOnboarding.photo.content" />;
export const SchemaStep = () => <PointerPage textKey="conversationOnboarding.schema.content" />;
export const FolderStep = () => <PointerPage textKey="conversationOnboarding.folder.content" />;
