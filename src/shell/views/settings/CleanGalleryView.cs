using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Shell;

/// <summary>Asks before all saved paintings go.</summary>
public sealed class CleanGalleryView : View
{
    private const string Folder = "SavedTextures", ClearedGallery = "ClearedGallery";

    public void CleanGallery()
    {
        var path = Path.Combine(Folders.Persistent, Folder);
        if (!Directory.Exists(path)) return;
        Directory.Delete(path, recursive: true);
        Messenger.Broadcast(ClearedGallery);
    }
}

/// <summary>Tells analytics, with the next closing of the settings, that the paintings were cleared.</summary>
public sealed class CleanGalleryViewSubscriber : Script
{
    public CloseViewButton? CloseGalleryButton;
    [Inject] private ISettingsSegment? segment;

    protected override void OnWake() => CloseGalleryButton?.OnClick.Add(() => segment!.SetGalleryCleared());
}
