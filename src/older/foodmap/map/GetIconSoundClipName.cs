/*
 * Looks up the usual voice of a scene in GamesOrder.
 */
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

public static class GetIconSoundClipName
{
    public static string ByIconName(string sceneName) => GamesOrder.UsualVoiceOf(sceneName);
}
