using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Has the narrator speak at once. The new lines cut short whatever is being said, except for the instruction, which
/// <see cref="SayInstruction"/> speaks at the start of a game.
/// </summary>
public class Say : MachineAction
{
    /// <summary>Each line is a number, a food id, a character, or a path below the language's sounds.</summary>
    public List<Variable> lines = [];

    /// <summary>The folder that all lines lie in, such as "_LETTERS".</summary>
    public string folder = "";

    /// <summary>The lines wait until the narrator has said all earlier lines.</summary>
    public bool next;

    /// <summary>
    /// For a number or a name that answers a move. The lines wait as with <see cref="next"/>, but if several remarks wait, only the newest
    /// is heard. When counting aloud, set both fields: then every number is heard.
    /// </summary>
    public bool remark;

    /// <summary>Finishes only when the narrator is silent.</summary>
    public bool wait;

    public override void Enter()
    {
        Speak([.. lines.Select(PathOf)]);
        Update();
    }

    public override void Update()
    {
        if (!wait || !Narrator.IsSpeaking) Finish();
    }

    protected virtual void Speak(string[] paths)
    {
        var isCountingAloud = remark && next;
        if (isCountingAloud) Array.ForEach(paths, Narrator.Count);
        else if (remark) Narrator.Remark(paths);
        else if (next) Narrator.SayNext(paths);
        else Narrator.Say(paths);
    }

    private string PathOf(Variable line)
    {
        var name = (line.Boxed as SceneObject)?.GetComponent<Character>()?.id ?? line.ToString();
        return folder == "" ? name : $"{folder}/{name}";
    }
}

/// <summary>Breaks off a sentence that the child's move has made untrue. The instruction and remarks are heard to their end.</summary>
public sealed class TakeBackWords : InstantAction
{
    /// <summary>Lets the narrator finish a sentence that has begun.</summary>
    public bool onlyUnsaid;

    protected override void Work() => Narrator.TakeBack(onlyUnsaid);
}
