using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Content;

/// <summary>Stops spoken numbers, so that the next number is heard at once when a child counts quickly.</summary>
public static class NumberVoices
{
    /// <summary>Stops the numbers in the sound manager, and the numbers that play on objects of their own below the camera.</summary>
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
