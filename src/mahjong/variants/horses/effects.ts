/** Effect of what makes a seat's win dearer, beside the numbers of the fans. */
export const ADD_HORSE = 900;
