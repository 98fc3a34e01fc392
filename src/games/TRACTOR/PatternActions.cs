using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>Puts the foods of the bucket and a copy of the hidden food onto places, in random order.</summary>
public sealed class DealChoices : InstantAction
{
    public Var<SceneObject?> hidden = new(), bucket = new(), places = new();

    /// <summary>The copy, which is the right choice.</summary>
    public Var<SceneObject?> store = new();

    protected override void Work()
    {
        if (hidden.Value is not { } answer || bucket.Value is not { } others || places.Value is not { } row) return;
        // The copy joins the foods of the bucket, so that it is one of the choices.
        store.Value = Characters.Copy(answer, parent: others.Transform);
        Transform[] choices = [.. others.Transform.Children];
        var spots = Rng.Shuffled(row.Transform.Children);
        foreach (var spot in spots) spot.DiscardChildren();
        foreach (var (food, spot) in choices.Zip(spots))
        {
            food.SetParent(spot);
            food.LocalPosition = Vector3.Zero;
            food.LocalScale = Vector3.One;
            food.GetComponent<StateMachine>()?.Enabled = true;
            food.SceneObject.SetActive(true);
        }
    }
}

/// <summary>
/// Goes along the foods below an object. Each food jumps while its note sounds, so that the pattern is also a tune. For a hidden food there
/// is a gap that is twice as long as a note.
/// </summary>
public sealed class SingPattern : MachineAction
{
    public OwnerVar target = new();

    /// <summary>The notes of the foods, as one digit for each food.</summary>
    public Var<string> code = "";

    /// <summary>Names each food aloud, and waits for the word.</summary>
    public bool spoken;
    public float beat = 0.3f;

    private Character[] foods = [];
    private int next;
    private float rest;

    public override void Enter()
    {
        foods = target.Value?.GetComponentsInChildren<Character>(true) ?? [];
        next = 0;
        rest = 0;
    }

    public override void Update()
    {
        rest -= Time.Delta;
        if (rest > 0) return;
        if (spoken && Narrator.IsSpeaking) return;
        if (next == Math.Min(foods.Length, code.Value.Length))
        {
            Finish();
            return;
        }
        Sing(foods[next], code.Value[next]);
        next++;
    }

    private void Sing(Character food, char digit)
    {
        var shown = food.SceneObject.ActiveSelf;
        rest = shown ? beat : 2 * beat;
        Audio.PlaySound(shown ? $"GAMES/TRACTOR/NOTE_{digit}" : "GAMES/TRACTOR/GAP");
        // The slot bounces and not only the food, so that the question sign over a hidden food bounces too.
        food.Transform.Parent?.Bounce();
        if (!shown) return;
        food.Puppet?.Play("PERS_PRIG");
        if (spoken) Narrator.Say(food.id);
    }
}
