/*
 * Sets the wrap mode of a timeline director through a method call.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

public static class TimelineExtensions
{
    public static void SetWarpMode(this TimelineDirector director, TimelineWrap mode) => director.Wrap = mode;
}
