using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Each text has shrunk until it fits its own box. This component gives all texts the size of the smallest, so that they look alike.
/// </summary>
public sealed class UniversalTextAdaptiveSize : Script
{
    private const float Largest = 500;

    public SceneObject?[] textObjects = [];

    private (RichText text, float authoredMaxSize)[] texts = [];

    protected override void OnStart()
    {
        var found = textObjects.Where(o => o).Select(o => o!.GetComponent<RichText>()).OfType<RichText>();
        texts = [.. found.Select(text => (text, text.MaxSize))];
        Level();
        Localization.Changed += Level;
    }

    protected override void OnDestroy() => Localization.Changed -= Level;

    private void Level()
    {
        texts = [.. texts.Where(t => t.text)];
        // In a language with shorter words, the texts may grow again.
        foreach (var (text, authoredMaxSize) in texts) text.MaxSize = authoredMaxSize;
        var size = texts.Select(t => t.text.RenderedSize).Append(Largest).Min();
        foreach (var (text, _) in texts) text.MaxSize = size;
    }
}
