namespace Kelvo.ToolKit.Shell;

/// <summary>The segments of all areas.</summary>
public sealed record AllSegmentsContainer(SettingsSegment SettingsSegment, StartScreenSegment StartScreenSegment,
    ParentsQuizSegment ParentsQuizSegment, PopupSegment PopupSegment, ManualSegment ManualSegment)
{
    /// <summary>
    /// Forgets the values that were not sent yet. The start screen is left out, because its events only send fixed texts.
    /// </summary>
    public void ClearSerializedData()
    {
        SettingsSegment.Clear();
        ParentsQuizSegment.Clear();
        PopupSegment.Clear();
        ManualSegment.Clear();
    }
}
