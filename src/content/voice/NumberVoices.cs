using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Content;

/// <summary>Spoken numbers, which must make way for the next when a child counts quickly.</summary>
public static class NumberVoices
{
    /// <summary>Ends the voices of the sound manager, and those on objects of their own below the camera.</summary>
    public static void Silence(int first, int last)
    {
        for (var number = first; number <= last; number++)
        {
            var name = StringUtils.PrintInt(number);
            PlayingSounds.Stop(name);
            foreach (var child in Camera.Main?.Transform.Children ?? [])
                if (child.SceneObject.Name == $"Audio:{name}") EngineObject.Destroy(child.SceneObject);
        }
    }
}
