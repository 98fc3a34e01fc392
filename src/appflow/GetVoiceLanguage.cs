using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Stores the language of the voice, such as "en".</summary>
public sealed class GetVoiceLanguage : InstantAction
{
    public Var<string> activeLang = new();

    protected override void Work() => activeLang.Value = GameLanguage.Spoken.ToString();
}
