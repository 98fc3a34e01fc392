using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Has the narrator speak, cutting short what is being said, but never the instruction.</summary>
public class Say : MachineAction
{
    /// <summary>Each is a number, a food id, a character, or a path below the language's sounds.</summary>
    public List<Variable> lines = [];

    /// <summary>The folder that all lines lie in, such as "_LETTERS".</summary>
    public string folder = "";

    /// <summary>Lets what is being said come to its end first.</summary>
    public bool next;

    /// <summary>
    /// For a number or a name that answers a move: it is said after all else, unless a newer one takes its place. With
    /// <see cref="next"/> it is a number of a count, of which none is left out.
    /// </summary>
    public bool remark;

    /// <summary>Finishes only when all is said.</summary>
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
        if (remark && next) Narrator.Count(paths.Single());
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
    protected override void Work() => Narrator.TakeBack();
}
