using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Remote;

/// <summary>The icons of the maker's other apps. Nothing is bound to it in a build without cross-promotion.</summary>
public interface ICrossManager
{
    /// <summary>Its start-up is over and its catalogue is ready.</summary>
    bool Initialized => true;

    /// <summary>With the object of the banner that a tap on an icon has opened.</summary>
    event Action<SceneObject>? BannerOpened { add { } remove { } }

    /// <summary>One loaded icon may then stand in several places.</summary>
    void EnableMultipleIconCopies(bool enable);

    void SetNumberOfPromosForLanguage(VornAppUILang language, int count);
    void LoadPromoForCurrentLanguage();
    int CountIconsForCurrentLanguage();
    bool IsAnyIconAnimationPlaying { get; }
    void RemoveAllActiveIcons();

    /// <summary>Begins the wait after which the icons of the new language are loaded.</summary>
    void ChangedLanguage();

    /// <summary>A new live copy; null when it is not available at that moment.</summary>
    IPromoIconCopy? GetIconCopyByIndex(int index);
}

public interface IPromoIconCopy
{
    SceneObject SceneObject { get; }

    /// <summary>From 1 on.</summary>
    int PositionForAnalytics { set; }

    /// <summary>The page of the category map that it stands on.</summary>
    string CategoryForAnalytics { set { } }
    void SetParent(Transform parent, bool reset);
    void SetPosition(Vector3 position, bool local);
    void SetSize(Vector3 size);
}
