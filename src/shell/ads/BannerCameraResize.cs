using Kelvo.Engine;
using Kelvo.ToolKit.AdvertisementService;

namespace Kelvo.ToolKit.Shell;

/// <summary>Leaves the game the upper part of the screen while a camera of its own fills the strip behind the banner.</summary>
public sealed class BannerCameraResize : Script
{
    private const string bannerPercentSizePrefsKey = "BannerCameraResize_BannerPercentSize";
    private const float UsualShare = 0.15f, LeastShare = 0.01f, BannerDepth = -100, WideAspect = 2, NarrowerWidth = 0.9f;

    private static BannerCameraResize? instance;

    /// <summary>Stays inactive; the strip is shown by a copy.</summary>
    public SceneObject? BannerCameraTemplate;

    [Inject(Optional = true)] private IAdService? adService;
    private float aspect, screenWidth;
    private bool work = true;

    static BannerCameraResize() => Statics.OnReset(() => instance = null);

    /// <summary>The one in the present scene, if that can show a banner.</summary>
    public static BannerCameraResize? Instance => instance ? instance : null;

    /// <summary>The camera behind the banner; null while no banner is shown. Older scenes name the template by its camera here.</summary>
    public Camera? BannerCameraComponent;

    public static Camera? MainCamera => Camera.Main;

    /// <summary>The banner's part of the screen's height.</summary>
    public float BannerScreenPercent => Settings.GetFloat(bannerPercentSizePrefsKey, UsualShare);

    /// <summary>Switching it on takes a tenth of the game's width on very long screens, and switching it off gives that back.</summary>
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
        BannerCameraComponent.SceneObject.SetActive(true);
        // It looks at a place below everything that the game shows.
        var place = MainCamera.Transform.Position;
        BannerCameraComponent.Transform.Position = new(place.x, place.y - BannerCameraComponent.Size - MainCamera.Size, BannerDepth);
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

    /// <summary>For the ad service's events: the banner's real height counts from now on.</summary>
    public void SetBannerSize(object? sender, EventArgs arguments)
    {
        if (adService?.BannerAdDescription is { } banner)
            Settings.SetFloat(bannerPercentSizePrefsKey, banner.HeightInPixels / Screen.Height);
    }

    public void SetCameraUp(float share)
    {
        if (!BannerCameraComponent || !MainCamera) return;
        BannerCameraComponent.SceneObject.SetActive(share > LeastShare);
        BannerCameraComponent.Size = MainCamera.Size * share;
        // Whatever hangs on the camera is squeezed to the strip's height.
        BannerCameraComponent.Transform.LocalScale = new(1, share, 1);
        MainCamera.Viewport = new(0, share, 1, 1 - share);
        BannerCameraComponent.Viewport = new(0, 0, 1, share);
    }

    protected override void OnWake()
    {
        instance = this;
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
