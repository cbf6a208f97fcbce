/** Wild tiles in the wall of the red-dragon game. */
export const RED_DRAGONS = 6;
