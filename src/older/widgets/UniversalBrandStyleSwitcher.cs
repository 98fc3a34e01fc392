using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Gives a dialog panel the look of the build's brand. If Body, CloseButton or BodyStroke is null, the child "body", "closeButton" or
/// "bodyStroke" is taken.
/// </summary>
public sealed class UniversalBrandStyleSwitcher : Script
{
    private const float BodyMargin = 50;
    private static readonly Color Orange = new(0.99f, 0.37f, 0), DeepOrange = new(0.86f, 0.21f, 0), Red = new(0.98f, 0, 0);

    public Transform? Body, CloseButton, BodyStroke;

    /// <summary>Its children are decorations. Each brand shows some of them, by their index.</summary>
    public Transform? Additional;
    public Transform? NoButton;

    public void SetStyle(VornAppBrand brand)
    {
        switch (brand)
        {
            case VornAppBrand.VORN or VornAppBrand.PAX or VornAppBrand.PAXBRIMO or VornAppBrand.PAXTULOVA:
                UsePaxStyle();
                break;
            case VornAppBrand.KELVO or VornAppBrand.KELVOBRIMO or VornAppBrand.PLUMKINS:
                UseKelvoStyle(Or(BodyStroke, "bodyStroke"), Or(Body, "body"), Or(CloseButton, "closeButton"));
                break;
            case VornAppBrand.ORVANE:
                // For this brand, the panel keeps the look that it has in its scene.
                break;
            default: throw new ArgumentOutOfRangeException(nameof(brand));
        }
    }

    public void UseKelvoStyle(Transform? bodyStroke, Transform? body, Transform? closeButton)
    {
        if (bodyStroke) bodyStroke.SceneObject.SetActive(true);
        Show(Additional, 0, shown: false);
        Show(Additional, 1, shown: true);
        Show(Additional, 2, shown: true);
        if (body && body.GetComponent<RoundRectMesh>() is { } panel)
        {
            panel.roundRect.borderRadius = 110;
            panel.roundRect.borderSize = 0;
            panel.roundRect.shadowPosition = default;
            panel.size -= new Vector2(BodyMargin, BodyMargin);
        }
        Paint(closeButton);
        // The close button's second child replaces the first, which stays visible in all other styles.
        Show(closeButton, 0, shown: false);
        Show(closeButton, 1, shown: true);
        if (Paint(NoButton) is { } no) no.borderColor = Red;
        if (NoButton is { ChildCount: > 0 }) NoButton.GetChild(0).GetComponent<Renderer>()?.Material?.SetColor("_UnderlayColor", Red);
    }

    public void UsePaxStyle() => Show(Additional, 3, shown: true);

    protected override void OnStart() => SetStyle(PrjSettings.instance.Brand);

    private Transform? Or(Transform? own, string child) => own ? own : Transform.Find(child);

    private static void Show(Transform? parent, int child, bool shown)
    {
        if (parent && parent.ChildCount > child) parent.GetChild(child).SceneObject.SetActive(shown);
    }

    private static RoundRect? Paint(Transform? button)
    {
        if (!button || button.GetComponent<RoundRectMesh>() is not { roundRect: var style }) return null;
        style.gradientColor0 = Orange;
        style.gradientColor1 = DeepOrange;
        return style;
    }
}
