using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Gives texts that shrink to fit one common largest size, so that they look alike.</summary>
public sealed class UniversalTextAdaptiveSize : Script
{
    private const float Largest = 500;

    public SceneObject?[] textObjects = [];

    protected override void OnStart()
    {
        RichText[] texts = [.. textObjects.Where(o => o).Select(o => o!.GetComponent<RichText>()).OfType<RichText>()];
        var size = texts.Select(text => text.RenderedSize).Append(Largest).Min();
        foreach (var text in texts) text.MaxSize = size;
    }
}
