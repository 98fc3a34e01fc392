using Kelvo.Engine;
using Kelvo.ToolKit.Colouring;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// Asks before all saved paintings are deleted. A child may come this far by guessing, so a grown-up can still bring them back from another
/// folder. They stay there until the next time.
/// </summary>
public sealed class CleanGalleryView : View
{
    private const string Folder = "SavedTextures", DeletedFolder = "DeletedPaintings", ClearedGallery = "ClearedGallery";

    /// <summary>Visible when there are paintings.</summary>
    public List<SceneObject> Question = [];

    /// <summary>Visible when there are no paintings.</summary>
    public List<SceneObject> Nothing = [];

    private static string PathOfPaintings => Path.Combine(Folders.Persistent, Folder);
    private static string PathOfDeleted => Path.Combine(Folders.Persistent, DeletedFolder);

    public void CleanGallery()
    {
        if (!Directory.Exists(PathOfPaintings)) return;
        if (Directory.Exists(PathOfDeleted)) Directory.Delete(PathOfDeleted, recursive: true);
        Directory.Move(PathOfPaintings, PathOfDeleted);
        // On a full disk, paintings wait in memory until they can be written. They must not appear among the saved ones again.
        PaintingFiles.MoveAll(Folder, DeletedFolder);
        Messenger.Broadcast(ClearedGallery);
    }

    protected override void OnWake()
    {
        var asks = Directory.Exists(PathOfPaintings);
        foreach (var part in Question) part.SetActive(asks);
        foreach (var part in Nothing) part.SetActive(!asks);
    }
}

/// <summary>Tells analytics that the paintings were deleted. The report is sent when the settings close.</summary>
public sealed class CleanGalleryViewSubscriber : Script
{
    /// <summary>The button that deletes the paintings and closes the view.</summary>
    public CloseViewButton? CloseGalleryButton;

    [Inject] private ISettingsSegment? segment;

    protected override void OnWake() => CloseGalleryButton?.OnClick.Add(() => segment!.SetGalleryCleared());
}
