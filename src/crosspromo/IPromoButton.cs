using Kelvo.Engine;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>The component that takes the touches of a promo icon.</summary>
public interface IPromoButton
{
    static IPromoButton() => Statics.OnReset(() => lockPromoTouches = false);

    /// <summary>While a map is dragged by one of its promo icons, all of them must refuse touches.</summary>
    static bool lockPromoTouches { get; set; }

    event Action? Clicked;
}
