namespace Kelvo.ToolKit.Widgets;

/// <summary>Shapes of screens. Scene files store these numbers, so the numbers must stay as they are.</summary>
public enum AspectRatioType
{
    AspectDefault = 0, Aspect3x2 = 1, Aspect4x3 = 2, Aspect4_3x3 = 3, Aspect5x4 = 4, Aspect16x9 = 5, Aspect16x10 = 6, Aspect19x9 = 7,
}
