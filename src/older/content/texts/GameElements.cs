namespace Kelvo.ToolKit.Content;

/// <summary>The shorter list of the second edition. The names are the same as in the first list.</summary>
public enum JD2_GameElements
{
    Banana, Apple, Melon, Corn, Lemon, Pear, Grapes, Eggplante, Cabbage, Blackberry, Watermelon, Cucumber, Broccoli, Mafin, Coconut,
    Ice_cream, Chocolate, Potato, Plum, Jelly, Blueberry, Lollipop, Strawberry, Tomato, Radish, Bell_pepper, Chili_pepper, Pomegranate,
    Pumpkin, Onion, Mushroom, Egg, Garlic, Orange, Carrot, Raspberry, Mulberry, Cauliflower,
    BOAT, TRUCK, PAN, STAR, RECTANGLE, DIAMOND, SQUARE, OVAL, CIRCLE, TRIANGLE, SEMICIRCLE, HEART, HEXAGON, PENTAGON, TRAPEZE,
}

public enum JD2_Sex { HE, SHE, IT }
