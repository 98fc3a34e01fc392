using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>Creates characters by their ids and puts them on places. Whatever stood on these places before leaves them.</summary>
public sealed class Cast : InstantAction
{
    /// <summary>Ids of foods and animals, or arrays of them.</summary>
    public List<Variable> ids = [];

    /// <summary>The place of a single character. With <see cref="children"/>, each child of this object is a place.</summary>
    public OwnerVar place = new();
    public bool children, shuffle;
    public Var<float> scale = 1f;

    /// <summary>The machine that each character gets at its root.</summary>
    public Graph? graph;

    /// <summary>The character of the first id.</summary>
    public Var<SceneObject?> store = new();

    protected override void Work()
    {
        if (place.Value?.Transform is not { } stage) return;
        List<Transform> places = children ? [.. stage.Children] : [stage];
        if (shuffle) Rng.Shuffle(places);
        foreach (var former in places.SelectMany(static spot => spot.Children)) former.Dismiss();
        SceneObject?[] characters = [.. ids.SelectMany(NamesIn).Zip(places, Add)];
        store.Value = characters.FirstOrDefault();
    }

    private static IEnumerable<string> NamesIn(Variable id) => id is ArrayVar several ? several.Select(each => $"{each}") : [$"{id}"];

    private SceneObject? Add(string id, Transform spot)
    {
        var character = Characters.Create(id, spot);
        if (!character)
        {
            Log.Error($"there is no character \"{id}\"");
            return null;
        }
        character.Transform.LocalScale = new(scale.Value, scale.Value, 1);
        // Pictures are drawn for scale 1, and would look blurred at a larger scale.
        if (scale.Value > 1)
            foreach (var picture in character.GetComponentsInChildren<Picture>()) picture.Sharpen();
        if (graph != null) character.AddComponent<StateMachine>().Graph = graph;
        return character;
    }
}

/// <summary>Has a character do a movement, with the sound of that movement. A looping movement stops when the state is left.</summary>
public sealed class Perform : MachineAction
{
    /// <summary>The character's root.</summary>
    public OwnerVar target = new();
    public Var<string> movement = "";

    /// <summary>Finishes only when the movement is over.</summary>
    public bool wait;

    private Animation? body;

    public override void Enter()
    {
        var puppet = target.Get<Character>()?.Puppet;
        body = puppet?.GetComponent<Animation>();
        if (puppet && !puppet.Play(movement.Value)) Log.Error($"there is no movement \"{movement.Value}\"");
        if (puppet) Audio.PlaySound(movement.Value, group_name: nameof(AudioMixerGroup.voice_back));
        Update();
    }

    public override void Update()
    {
        // The movement of a hidden character stands still, so it would never be over.
        var isPerforming = body is { IsActiveAndEnabled: true } && body.IsPlayingState(movement.Value);
        if (!wait || !isPerforming) Finish();
    }

    public override void Exit()
    {
        if (body && body[movement.Value]?.Clip.Wrap == WrapMode.Loop) body.Stop(movement.Value);
    }
}
