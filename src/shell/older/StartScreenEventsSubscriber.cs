using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Marks the carousel as a source of reports. Changes of page have no event, so it subscribes to nothing.</summary>
public sealed class StartScreenEventsSubscriber : Script
{
    public HorizontalObjectsSwiper? Scroller;
}
