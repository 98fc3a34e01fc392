using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Says what the child is to do, after all that is being said. The voice repeats it when the child waits, and when she taps
/// what <see cref="Asks"/>. Several in one state make one wish.
/// </summary>
public sealed class Ask : Say
{
    /// <summary>Switch it off where the child knows what to do now, and only may want to hear it later.</summary>
    public bool aloud = true;

    public Ask() => next = true;

    protected override void Speak(string[] paths)
    {
        if (aloud) base.Speak(paths);
        Wish.Add(paths);
    }
}

/// <summary>Says the last wish again, for a machine that answers taps itself.</summary>
public sealed class AskAgain : InstantAction
{
    protected override void Work() => Wish.SayAgain();
}

/// <summary>For the graph that frames every game: once the game is won, nothing is left to ask.</summary>
public sealed class ForgetWish : InstantAction
{
    protected override void Work() => Wish.Forget();
}

/// <summary>
/// Marks who or what asks: a guest, a cloud, a sign. A tap on it, or on anything below it, says the last wish again while the game
/// waits for the child's move; else it is only glad. A character moves, all else bounces. A picture that cannot be touched gets a collider.
/// </summary>
public sealed class Asks : Script
{
    protected override void OnStart()
    {
        if (GetComponent<Renderer>() && !GetComponentInChildren<TouchArea>()) SceneObject.AddComponent<BoxCollider2D>();
    }

    protected override void OnUpdate()
    {
        if (!InputMT.GetMouseButtonDown(0) || InputMT.Raycast(InputMT.mousePosition) is not { } hit) return;
        if (!hit.Transform.IsChildOf(Transform)) return;
        var asks = Hints.AwaitMove && Wish.SayAgain();
        if (!asks) Audio.PlaySound("POP");
        if (GetComponentInChildren<Character>()?.Puppet is { } puppet) puppet.Play(asks ? "PERS_TALK" : "PERS_RADOST");
        else Transform.Bounce();
    }
}
