using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Says what the child is to do, as soon as the narrator has finished speaking. The narrator repeats this wish when the child waits, and
/// when the child taps an object with the component <see cref="Asks"/>. Several Ask actions in one state make one wish together.
/// </summary>
public sealed class Ask : Say
{
    /// <summary>Switch this off when the child knows what to do. The wish is then spoken only when it is repeated.</summary>
    public bool aloud = true;

    /// <summary>Takes the question back when the state is left, because a quick child has then answered it.</summary>
    public bool untilMove;

    private string[] question = [];

    /// <summary>With next, the wish is spoken when the narrator has finished.</summary>
    public Ask() => next = true;

    protected override void Speak(string[] paths)
    {
        if (aloud) base.Speak(paths);
        Wish.Add(paths);
        question = paths;
    }

    public override void Exit()
    {
        if (untilMove) Narrator.TakeBack(question);
    }
}

/// <summary>Says the last wish again, for a machine that answers taps itself.</summary>
public sealed class AskAgain : InstantAction
{
    protected override void Work() => Wish.SayAgain();
}

/// <summary>Stops the narrator from repeating the last wish. The graph around every game uses this action when the game is won.</summary>
public sealed class ForgetWish : InstantAction
{
    protected override void Work() => Wish.Forget();
}

/// <summary>
/// Marks the guest, cloud or sign that asks the child for something. A tap on the object or its descendants repeats the last wish while the
/// game waits for the child's move. At other times a tap only makes the object cheerful. A picture that cannot be touched gets a collider.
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
        if (hit.Transform.IsChildOf(Transform)) Answer();
    }

    /// <summary>Answers a touch. Graphs also call this when the child has brought something here that belongs elsewhere.</summary>
    public void Answer()
    {
        var asks = Hints.AwaitMove && Wish.SayAgain();
        if (!asks) Audio.PlaySound("POP");
        if (GetComponentInChildren<Character>()?.Puppet is { } puppet) puppet.AnswerTouch(asks ? "PERS_TALK" : "PERS_RADOST");
        else Transform.Bounce();
    }
}
