using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Moves its object to the position for the interface's language. Languages that are not listed get the position for "none" or for the
/// default language, so one of these two must be listed.
/// </summary>
public sealed class PositionLangSwitcher : BaseLangSwitcher
{
    public VornAppUILangAndVector3Dictionary localPositions = [];

    private Vector3 defLocalPosition;

    public override void OnChangeLangUI(VornAppUILang newLang) =>
        Transform.LocalPosition = localPositions.SafeGet(newLang, defLocalPosition);

    protected override void DoInitAwake()
    {
        var usual = localPositions.ContainsKey(VornAppUILang.none) ? VornAppUILang.none : AppState.instance.defaultLang;
        defLocalPosition = localPositions[usual];
    }

    public sealed class VornAppUILangAndVector3Dictionary : SerializableDictionaryBase<VornAppUILang, Vector3>;
}
