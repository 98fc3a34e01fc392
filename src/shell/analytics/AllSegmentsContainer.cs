namespace Kelvo.ToolKit.Shell;

/// <summary>The segments of all areas.</summary>
public sealed record AllSegmentsContainer(SettingsSegment SettingsSegment, StartScreenSegment StartScreenSegment,
    ParentsQuizSegment ParentsQuizSegment, PopupSegment PopupSegment, ManualSegment ManualSegment)
{
    /// <summary>Forgets what was collected and not sent, except for the start screen.</summary>
    public void ClearSerializedData()
    {
        SettingsSegment.Clear();
        ParentsQuizSegment.Clear();
        PopupSegment.Clear();
        ManualSegment.Clear();
    }
}
