namespace Kelvo.ToolKit.Content;

/// <summary>The things whose names have a gender. Scenes may store the number, so the order stays.</summary>
public enum JD1_GameElements
{
    Banana, Apple, Melon, Corn, Cheese, Lemon, Pear, Grapes, Eggplante, Cabbage, Blackberry, Fig, Watermelon, Cucumber, Broccoli, Peas,
    Mafin, Coconut, Cookie, Ice_cream, Chocolate, Potato, Plum, Jelly, Blueberry, Lollipop, Strawberry, Tomato, Radish, Bell_pepper,
    Chili_pepper, Pomegranate, Pumpkin, Onion, Persimmon, Yogurt, Mushroom, Egg, Garlic, Zephyr, Orange, Carrot, Raspberry, Mulberry,
    Daikon, Walnut, Cauliflower,
    BOAT, TRUCK, PAN, STAR, RECTANGLE, DIAMOND, SQUARE, OVAL, CIRCLE, TRIANGLE, SEMICIRCLE, HEART, HEXAGON, PENTAGON, TRAPEZE,
}
