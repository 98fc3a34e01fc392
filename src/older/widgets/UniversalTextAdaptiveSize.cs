using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Each text has shrunk until it fits its own box. This component gives all texts the size of the smallest, so that they look alike.
/// </summary>
public sealed class UniversalTextAdaptiveSize : Script
{
    private const float Largest = 500;

    public SceneObject?[] textObjects = [];

    protected override void OnStart()
    {
        RichText[] texts = [.. textObjects.Select(o => o?.GetComponent<RichText>()).OfType<RichText>()];
        var size = texts.Select(text => text.RenderedSize).Append(Largest).Min();
        foreach (var text in texts) text.MaxSize = size;
    }
}
