using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Chooses at random how many pieces the game asks for. First the game asks for more pieces than there are, and the next time for fewer.
/// </summary>
[AlsoNamed("PickAskedNumber")]
public sealed class JW_VES_getTrueCount : InstantAction
{
    /// <summary>After this many questions, the game ignores how many pieces there are.</summary>
    private const int UsualQuestions = 300;

    /// <summary>Has no effect, but old scenes set it.</summary>
    public OwnerVar owner = new();

    /// <summary>Set to true when the game has asked for more pieces. From then on, it asks for fewer.</summary>
    public Var<bool> hasMore = false;

    /// <summary>While this is true, the game never asks for fewer pieces. Only the graph sets it.</summary>
    public Var<bool> hasLess = false;
    public Var<string> trueNumber = "";
    public int result;
    public Var<int> count = 0, loopCount = 0;

    protected override void Work()
    {
        var now = count.Value;
        var more = now < 5 && !hasMore.Value;
        var less = now > 1 && !hasLess.Value;
        if (!more && !less) return;
        loopCount.Value++;
        // Here "more" gives 1 or 2, and "less" gives 3 or 4, for old scenes.
        if (loopCount.Value > UsualQuestions) result = more ? Rng.Range(1, 3) : Rng.Range(3, 5);
        else result = more ? DrawMore(now) : Rng.Range(1, now);
        trueNumber.Value = StringUtils.PrintInt(result);
        // After a single piece, the next question asks for more again, for old scenes.
        if (more && now != 1) hasMore.Value = true;
    }

    private static int DrawMore(int now)
    {
        // The number 5 is asked for only if there are 4 pieces.
        var most = now == 4 ? 5 : 4;
        return Rng.Range(now + 1, most + 1);
    }
}

/// <summary>Tells how long an animation of the scales plays.</summary>
[AlsoNamed("GetScalesClipLength")]
public sealed class JW_VES_timePlayingAnim : InstantAction
{
    /// <summary>Has no effect, but old scenes set it.</summary>
    public OwnerVar owner = new();
    public Var<string> animName = "";
    public Var<float> wait = 0f;

    protected override void Work()
    {
        if (ScalesRules.Seconds(animName.Value) is { } seconds) wait.Value = seconds;
    }
}
