using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Fetches a clip of the current language from the downloaded voice bundle.</summary>
public sealed class Omnix_GetSoundFromBandle : InstantAction
{
    public Var<string> soundName = "";
    public Var<AudioClip?> clip = new();

    protected override void Work()
    {
        // Without a clip of its own, this word must not be said with the clip of the last one.
        clip.Value = null;
        if (Globals.Find(WJExtensions.VoiceBundleGlobal)?.Boxed is not Bundle bundle) return;
        if (bundle.AssetNames.Length == 0)
        {
            Log.Error("Bandle is empty");
            return;
        }
        var file = $"sounds/{Localization.CurrentCode}/{soundName.Value.ToLowerInvariant()}.wav";
        var path = "assets/resources/" + file;
        // Bundles of older builds have a folder "resources". In other bundles, the sounds lie directly below "assets".
        clip.Value = bundle.Load<AudioClip>(path) ?? bundle.Load<AudioClip>("assets/" + file);
        Log.Info((clip.Value ? "Try to play: " : "No clip: ") + path);
    }
}

/// <summary>Loads a template by its file name, from the resources or else from a bundle.</summary>
public sealed class QX_LoadTemplateFromBundle : InstantAction
{
    public Var<string> bundleName = "", translitLetterNames = "";
    public Var<bool> instantiate = false;
    public Var<SceneObject?> go = new();

    protected override void Work()
    {
        var name = translitLetterNames.Value;
        if (Assets.Load<SceneObject>(name) is { } template) go.Value = instantiate.Value ? EngineObject.Clone(template) : template;
        // A bundle is searched for paths that contain this text. With the slash in front, only whole file names match.
        else go.Value = LoadTemplateAsset.LoadTemplateFromBundle($"/{name}{TemplateLoader.Suffix}", bundleName.Value, instantiate.Value);
    }
}
