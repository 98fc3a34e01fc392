namespace Kelvo.ToolKit.Content;

/// <summary>The faces that every character can make.</summary>
public enum Mood { Calm, Smile, Joy, Laugh, Love, Surprise, Fright, Cross, Sad, Squeezed, Tease, Hungry, Chew, Asleep }
