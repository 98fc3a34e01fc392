using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Does nothing, because changes of page are not reported.</summary>
public sealed class StartScreenEventsSubscriber : Script
{
    public HorizontalObjectsSwiper? Scroller;
}
