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
    private float commonSize;

    /// <summary>
    /// Forgets the common size, so that OnLateUpdate finds a new one. By then, other components have given the texts their size and spacing
    /// for the language.
    /// </summary>
    protected override void OnEnable() => commonSize = 0;

    protected override void OnStart()
    {
        var found = textObjects.Where(o => o).Select(o => o!.GetComponent<RichText>()).OfType<RichText>();
        texts = [.. found.Select(text => (text, text.MaxSize))];
        Localization.Settled += Level;
    }

    /// <summary>A caption with settings for each language loads them anew when it is shown, and its own largest size with them.</summary>
    protected override void OnLateUpdate()
    {
        // This runs in every frame, and a loop needs no memory.
        foreach (var (text, _) in texts)
        {
            if (!text || text.MaxSize == commonSize) continue;
            Level();
            return;
        }
    }

    protected override void OnDestroy() => Localization.Settled -= Level;

    private void Level()
    {
        texts = [.. texts.Where(t => t.text)];
        // In a language with shorter words, the texts may grow again.
        foreach (var (text, authoredMaxSize) in texts) text.MaxSize = authoredMaxSize;
        commonSize = texts.Select(t => t.text.RenderedSize).Append(Largest).Min();
        foreach (var (text, _) in texts) text.MaxSize = commonSize;
    }
}
