using System.Text;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Platform.Extensions;

public static class SceneObjectExtensions
{
    /// <summary>Gives the object's component, or adds one if there is none.</summary>
    public static T SafeAddComponent<T>(this SceneObject o) where T : Component => o.GetOrAddComponent<T>();

    /// <summary>The timeout is in seconds of game time.</summary>
    public static void DestroyWithTimeout(this SceneObject o, float timeoutToDestroy) => EngineObject.Destroy(o, timeoutToDestroy);
}

public static class DictionaryExtensions
{
    /// <summary>The text reads "|a:1|b:2|".</summary>
    public static string Print<TKey, TValue>(this IDictionary<TKey, TValue> dictionary) =>
        dictionary.Aggregate(new StringBuilder("|"), static (line, pair) => line.Append($"{pair.Key}:{pair.Value}|")).ToString();
}
