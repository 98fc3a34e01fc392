using Kelvo.ToolKit.Widgets;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Opens a letter to support.</summary>
public sealed class SupportButton : BaseOpenUrlButton
{
    public override string GetUri() => SupportEngine.HasAddress ? SupportEngine.CreateSupportUri() : "";
}
