/*
 * Compares two pictures of the same window, one with an empty body and one with a grid whose cell
 * callback draws nothing. Any background, border or scroll bar of the grid itself would change a
 * pixel and fail the test.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.DevTools;

namespace JollyDish.Tests.DevTools;

public sealed class GridLookTests() : GameTest(256, 256, HeadlessHost.CanDraw)
{
    [SkippableFact]
    public void A_grid_draws_nothing_but_its_cells()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        AddCamera();
        var window = new GuiWindow { windowRect = new(0, 0, 200, 200), is_visible = true };
        new SceneObject("Overlay").AddComponent<DebugGUI>().AddExtraWindow(window);
        window.BodyCallback = _ => { };
        var empty = Picture();
        Rect area = new(20, 40, 140, 100), cell = new(5, 5, 30, 20);
        window.BodyCallback = _ => GUIHelper.GridView(area, scroll: new(), cell, 3, 3, false, false, (_, _, _) => { });
        Assert.Equal(empty, Picture());
    }

    private Color32[] Picture()
    {
        // Two steps let the changed body reach the screen before it is read.
        Host.Step(2);
        return Graphics.Read(null, 0, 0, Screen.Width, Screen.Height);
    }
}
