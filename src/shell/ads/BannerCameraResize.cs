using Kelvo.Engine;
using Kelvo.ToolKit.AdvertisementService;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// While a banner shows, the game uses only the upper part of the screen, and a second camera fills the strip behind the banner.
/// </summary>
public sealed class BannerCameraResize : Script
{
    private const string bannerPercentSizePrefsKey = "BannerCameraResize_BannerPercentSize";
    private const float UsualShare = 0.15f, LeastShare = 0.01f, BannerDepth = -100, WideAspect = 2, NarrowerWidth = 0.9f;

    private static BannerCameraResize? instance;

    /// <summary>The banner's camera is a copy of this object. The object itself stays inactive.</summary>
    public SceneObject? BannerCameraTemplate;

    /// <summary>The camera behind the banner. It exists only while a banner shows.</summary>
    public Camera? BannerCameraComponent;

    [Inject(Optional = true)] private IAdService? adService;

    /// <summary>The shape and the width of the screen before <see cref="Work"/> has changed them.</summary>
    private float aspect, screenWidth;

    /// <summary>The value of <see cref="Work"/>. For old scenes it is true at first, although the picture has its full width.</summary>
    private bool work = true;

    static BannerCameraResize() => Statics.OnReset(() => instance = null);

    /// <summary>The component of the present scene. It is null in scenes that never show a banner.</summary>
    public static BannerCameraResize? Instance => instance ? instance : null;

    public static Camera? MainCamera => Camera.Main;

    /// <summary>The banner's part of the screen's height.</summary>
    public float BannerScreenPercent => Settings.GetFloat(bannerPercentSizePrefsKey, UsualShare);

    /// <summary>
    /// On very wide screens, true narrows the picture by a tenth, and false restores the width. Only old scenes set this. A copy of this
    /// component must not change the screen, so Work is not copied.
    /// </summary>
    [NotCopied]
    public bool Work
    {
        get => work;
        set
        {
            RescaleResolution(value);
            work = value;
        }
    }

    public void BannerStartShowing()
    {
        if (!BannerCameraComponent) InitializeBannerRenderCamera();
        if (!BannerCameraComponent || !MainCamera) return;
        var main = MainCamera.Transform.Position;
        // The place depends on the camera's size before ResizeForBanner, for old scenes.
        var sizeBefore = BannerCameraComponent.Size;
        BannerCameraComponent.Transform.Position = new(main.x, main.y - sizeBefore - MainCamera.Size, BannerDepth);
        ResizeForBanner();
    }

    public void BannerStopShowing()
    {
        ResizeForGameplay();
        if (BannerCameraComponent) Destroy(BannerCameraComponent.SceneObject);
        BannerCameraComponent = null;
    }

    public void ResizeForBanner() => SetCameraUp(BannerScreenPercent);
    public void ResizeForGameplay() => SetCameraUp(0);

    public void InitializeBannerRenderCamera()
    {
        if (BannerCameraTemplate) BannerCameraComponent = Clone(BannerCameraTemplate, Transform).GetComponent<Camera>();
    }

    /// <summary>
    /// Handles an event of the ad service, and stores the height of the real banner. The strip gets this height when
    /// <see cref="ResizeForBanner"/> runs next.
    /// </summary>
    public void SetBannerSize(object? sender, EventArgs arguments)
    {
        if (adService?.BannerAdDescription is not { } banner) return;
        float height = banner.HeightInPixels;
        Settings.SetFloat(bannerPercentSizePrefsKey, height / Screen.Height);
    }

    public void SetCameraUp(float share)
    {
        if (!BannerCameraComponent || !MainCamera) return;
        BannerCameraComponent.SceneObject.SetActive(share > LeastShare);
        BannerCameraComponent.Size = MainCamera.Size * share;
        // Children of the banner's camera are squeezed to the height of the strip.
        BannerCameraComponent.Transform.LocalScale = new(1, share, 1);
        MainCamera.Viewport = new(0, share, 1, 1 - share);
        BannerCameraComponent.Viewport = new(0, 0, 1, share);
    }

    protected override void OnWake()
    {
        instance = this;
        // Old scenes set the template's camera instead of the template.
        BannerCameraTemplate ??= BannerCameraComponent?.SceneObject;
        BannerCameraComponent = null;
        screenWidth = Screen.Width;
        aspect = MainCamera?.Aspect ?? 0;
    }

    private void RescaleResolution(bool narrower)
    {
        if (aspect <= WideAspect) return;
        var width = narrower ? screenWidth * NarrowerWidth : screenWidth;
        Screen.Set((int)width, Screen.Height, fullScreen: true);
    }
}
