using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Puts the letters of a name on random empty keys, and other letters on the rest. Keys that have a letter keep it.</summary>
public sealed class QY_PHONE_LATTERRANDOM : InstantAction
{
    private static readonly string[] Capitals = [.. Enumerable.Range('A', 25).Select(code => $"{(char)code}")];

    public Var<string> nameFood = "";
    public Var<int> countRandomLatter = new(), numTrueLatter = new();
    public ArrayVar langueLatterArray = new();
    public ArrayVar<string> arrayRandomLatter = new();
    public string? sizeOutOfRangeEvent;

    protected override void Work()
    {
        if (countRandomLatter.Value < 0)
        {
            Log.Error($"Size out of range: {countRandomLatter.Value}");
            Send(sizeOutOfRangeEvent);
            return;
        }
        arrayRandomLatter.Length = countRandomLatter.Value;
        var keys = arrayRandomLatter.Items;
        foreach (var letter in nameFood.Value.Replace(" ", "").Select(char.ToString))
            if (!keys.Contains(letter) && EmptyKeys() is [_, ..] empty) keys[numTrueLatter.Value = Any(empty)] = letter;
        var alphabet = langueLatterArray.Length > 0 ? langueLatterArray.Select(letter => $"{letter}") : Capitals;
        foreach (var key in EmptyKeys())
            if (alphabet.Except(keys).ToArray() is [_, ..] unused) keys[key] = Any(unused);
            else Log.Info($"no letter is left for key {key}");
    }

    private int[] EmptyKeys() => [.. Enumerable.Range(0, arrayRandomLatter.Length).Where(i => arrayRandomLatter.Items[i] is null or "")];

    private static T Any<T>(T[] items) => items[Rng.Range(0, items.Length)];
}

/// <summary>Colours a key and sets its glow.</summary>
public class QY_PHONE_COLOR_SET : MachineAction
{
    private static readonly int Touch = Shader.PropertyId("_Touch");

    public Var<SceneObject?> go = new();
    public Var<Color> color = Color.White;
    public Var<float> intensiv = new();

    private Material? material;

    public override void Enter()
    {
        Colour();
        Glow(intensiv.Value);
        Finish();
    }

    protected void Colour()
    {
        material = go.Value?.GetComponent<Renderer>()?.Material;
        material?.Color = color.Value;
    }

    protected void Glow(float strength) => material?.SetFloat(Touch, strength);
}

/// <summary>Lets a key glow up for <see cref="time"/> seconds, and down again for as long.</summary>
public sealed class QY_PHONE_COLOR : QY_PHONE_COLOR_SET
{
    public Var<float> time = new();

    private float elapsed;

    public override void Enter()
    {
        elapsed = 0;
        Colour();
    }

    public override void Update()
    {
        elapsed += Time.Delta;
        if (elapsed < 2 * time.Value) Glow(intensiv.Value * (1 - MathF.Abs(elapsed / time.Value - 1)));
        else
        {
            Glow(0);
            Finish();
        }
    }

    public override void Exit() => Glow(0);
}
