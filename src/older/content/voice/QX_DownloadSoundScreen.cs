using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Starts <see cref="AudioAssetBundleDishOne"/>. The first component of this class stays when the scene changes, and all later ones remove
/// themselves.
/// </summary>
public sealed class QX_DownloadSoundScreen : Script
{
    private static QX_DownloadSoundScreen? instance;

    static QX_DownloadSoundScreen() => Statics.OnReset(() => instance = null);

    protected override void OnWake()
    {
        if (instance)
        {
            Destroy(this);
            return;
        }
        instance = this;
        Scenes.Keep(SceneObject);
    }

    protected override void OnStart() => AudioAssetBundleDishOne.Initialize();
}
