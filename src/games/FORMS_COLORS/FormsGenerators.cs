using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Stores how many of eight forms belong to a group. Each digit of a pattern is the number of forms in one group.</summary>
public abstract class FormsGenerator(params string[] patterns) : InstantAction
{
    /// <summary>The indexes of the pattern and of the group. Without such a pattern or group, the count stays as it is.</summary>
    public Var<int> algIndex = 0, i = 0;
    public Var<int> count = new();

    protected override void Work()
    {
        if (patterns.ElementAtOrDefault(algIndex.Value) is not { } pattern) return;
        if (i.Value >= 0 && i.Value < pattern.Length) count.Value = pattern[i.Value] - '0';
    }
}

/// <summary>Shares eight forms among five groups, in one of three patterns.</summary>
[AlsoNamed("ShareAmongFiveGroups")]
public class ZJ_FOCOL_FormsGenerator() : FormsGenerator("22211", "32111", "21113");

/// <summary>Shares eight forms among three groups, in one of four patterns.</summary>
[AlsoNamed("ShareAmongThreeGroups")]
public sealed class JD2_QV_FOCOL_FormsGenerator() : FormsGenerator("332", "431", "521", "422");
