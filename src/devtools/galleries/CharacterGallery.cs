using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.DevTools;

/// <summary>Shows all characters, all movements or all moods in a grid, each above its name.</summary>
public sealed class CharacterGallery : Script
{
    public enum Subject { Characters, Movements, Moods }

    private const float RepeatSeconds = 2.5f, CaptionGap = 20;

    private static readonly Vector2 Cell = new(480, 640);

    public Subject subject;
    public Vector2 area = new(2400, 1500);
    public SceneObject? caption;

    protected override void OnStart()
    {
        string[] ids = [.. Characters.Animals, .. Characters.Foods];
        // All characters have the same movements, so the first character can name them.
        string[] names = subject switch
        {
            Subject.Movements => [.. Characters.Template(ids[0])!.GetComponentInChildren<Animation>(includeInactive: true)!.Clips.Keys],
            Subject.Moods => Enum.GetNames<Mood>(),
            _ => ids,
        };
        // With this number of columns, the grid has about the same shape as the area.
        var columns = Mathf.CeilToInt(MathF.Sqrt(names.Length * area.x / area.y * Cell.y / Cell.x));
        var rows = (names.Length + columns - 1) / columns;
        Transform.LocalScale = Vector3.One * MathF.Min(area.x / (columns * Cell.x), area.y / (rows * Cell.y));
        for (var i = 0; i < names.Length; i++)
        {
            var x = i % columns - (columns - 1) / 2f;
            var y = (rows - 1) / 2f - i / columns;
            // In the list, all animals come before all foods. Steps of five mix animals and foods.
            var id = subject == Subject.Characters ? ids[i] : ids[i * 5 % ids.Length];
            Add(id, names[i], new(x * Cell.x, y * Cell.y));
        }
    }

    private void Add(string id, string name, Vector2 place)
    {
        var character = Characters.Create(id, Transform)!;
        character.Transform.LocalPosition = place;
        var label = Clone(caption!, character);
        label.Transform.LocalPosition = new(0, Rig.Ground - CaptionGap);
        label.GetComponent<RichText>()!.Text = name;
        var puppet = character.GetComponent<Character>()!.Puppet!;
        if (subject == Subject.Moods) puppet.mood = Enum.Parse<Mood>(name);
        if (subject == Subject.Movements) Repeat(puppet, name);
    }

    private void Repeat(Puppet puppet, string movement)
    {
        puppet.Play(movement);
        CallLater(() => Repeat(puppet, movement), RepeatSeconds);
    }
}
