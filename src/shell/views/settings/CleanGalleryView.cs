using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Shell;

/// <summary>Asks before all saved paintings go.</summary>
public sealed class CleanGalleryView : View
{
    private const string Folder = "SavedTextures", ClearedGallery = "ClearedGallery";

    /// <summary>The question with its buttons, and what stands in its place without paintings.</summary>
    public List<SceneObject> Question = [], Nothing = [];

    private static string PathOfPaintings => Path.Combine(Folders.Persistent, Folder);

    public void CleanGallery()
    {
        if (!Directory.Exists(PathOfPaintings)) return;
        Directory.Delete(PathOfPaintings, recursive: true);
        Messenger.Broadcast(ClearedGallery);
    }

    protected override void OnWake()
    {
        var asks = Directory.Exists(PathOfPaintings);
        foreach (var part in Question) part.SetActive(asks);
        foreach (var part in Nothing) part.SetActive(!asks);
    }
}

/// <summary>Tells analytics, with the next closing of the settings, that the paintings were cleared.</summary>
public sealed class CleanGalleryViewSubscriber : Script
{
    /// <summary>The button that says yes: it clears the gallery and closes the view.</summary>
    public CloseViewButton? CloseGalleryButton;
    [Inject] private ISettingsSegment? segment;

    protected override void OnWake() => CloseGalleryButton?.OnClick.Add(() => segment!.SetGalleryCleared());
}
