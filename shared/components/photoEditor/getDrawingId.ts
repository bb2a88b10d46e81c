/** Under which a drawing on this photo is kept until it's saved. */
export const getDrawingId = (photo: string) => `drawing ${photo}`;
