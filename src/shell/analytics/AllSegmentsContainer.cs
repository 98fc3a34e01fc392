namespace Kelvo.ToolKit.Shell;

/// <summary>Each segment collects values from one area of the app, and sends them with analytics events.</summary>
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
