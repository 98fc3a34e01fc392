using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Reads a caption's words and colour into variables.</summary>
public sealed class QX_GetFromRichText : InstantAction
{
    public Var<SceneObject?> richTextGo = new();
    public Var<string> text = new();
    public Var<Color> color = new();
    public Var<bool> debugLog = new();

    protected override void Work()
    {
        if (richTextGo.Value?.GetComponent<RichTextBase>() is not { } caption) return;
        text.Value = caption.Text;
        color.Value = caption.Color;
        // In English: "there is no variable text" and "there is no variable color".
        if (debugLog.Value && !text.Bound) EngineConsole.Log("нет переменной text");
        if (debugLog.Value && !color.Bound) EngineConsole.Log("нет переменной color");
    }
}
