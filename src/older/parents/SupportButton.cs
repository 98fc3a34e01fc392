using Kelvo.ToolKit.Widgets;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Opens an email to support.</summary>
public sealed class SupportButton : BaseOpenUrlButton
{
    public override string GetUri() => SupportEngine.HasAddress ? SupportEngine.CreateSupportUri() : "";
}
