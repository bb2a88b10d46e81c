/** A workspace takes the colour of its place among the user's, and the sixth begins anew. */
export const rainbowColors = ['#2C72A5', '#27AA5E', '#CF7D24', '#EC5F4F', '#6E529E'] as const;
