namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Shapes of screens. Aspect4_3x3 means 4.3 to 3. Scene files store the numbers of the shapes, so these numbers must stay as they are.
/// </summary>
public enum AspectRatioType
{
    AspectDefault = 0, Aspect3x2 = 1, Aspect4x3 = 2, Aspect4_3x3 = 3, Aspect5x4 = 4, Aspect16x9 = 5, Aspect16x10 = 6, Aspect19x9 = 7,
}
