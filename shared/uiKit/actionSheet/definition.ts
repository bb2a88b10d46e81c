import { createMeshContext } from '../hooks';
import { Sheet } from '../sheet';

/** Every menu of actions: a bottom sheet on the phone. */
export const ActionSheetDefinition = Sheet({ native: 'bottom', web: 'anchored' });

/** What the rows need of the menu around them. */
export const ActionSheetContext = createMeshContext<{ readonly onClose: () => void }>();
