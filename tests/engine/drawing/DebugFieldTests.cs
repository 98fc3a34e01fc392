/*
 * Compares whole frames to check that a debug text field of one row shows the first line of its
 * text and nothing of the lines below.
 */
namespace Kelvo.Engine.Tests;

public sealed class DebugFieldTests : DrawingTest
{
    [SkippableFact]
    public void A_field_of_one_row_shows_no_second_row()
    {
        var panel = new SceneObject("Panel").AddComponent<Panel>();
        panel.Text = "H";
        var oneRow = Picture();
        // The further lines are longer than the first, so any part of them that showed would
        // change the picture.
        panel.Text = "H\nHHH\nHHH";
        Assert.Equal(oneRow, Picture());
        panel.Text = "HH";
        // Rules out a field that draws no text at all, which would pass the comparison above.
        Assert.NotEqual(oneRow, Picture());
    }

    private Color32[] Picture()
    {
        Host.Step(2);
        return Graphics.Read(null, 0, 0, Width, Height);
    }

    public sealed class Panel : Script
    {
        public string Text = "";

        protected override void OnDebugWindows() =>
            DebugWindows.Window("panel", new(0, 0, Width, Height), "", () => DebugWindows.TextField(Text, 60));
    }
}
