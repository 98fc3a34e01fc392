namespace Kelvo.ToolKit.Content;

/// <summary>Sorts width-to-height ratios into screen shapes.</summary>
public static class ScreenClass
{
    /// <summary>Each limit lies at the ratio of its shape or slightly below.</summary>
    public static Aspect Of(float ratio) => ratio switch
    {
        >= 2.16f => Aspect.IphoneX,
        >= 2f => Aspect._18on9,
        >= 1.7f => Aspect._16on9,
        >= 1.6f => Aspect._16on10,
        >= 1.49f => Aspect._3on2,
        _ => Aspect._4on3,
    };

    /// <summary>The name that graphs compare with.</summary>
    public static string NameOf(Aspect shape) => shape == Aspect.IphoneX ? "iPhoneX" : shape.ToString().TrimStart('_');
}
