/*
 * Checks small helpers for layout and text: setting single coordinates, measuring bounds, turning
 * names and dictionaries into strings, and fitting a box to its text. The box tests put
 * SetPreferedSizeForText beside a RichTextUI and compare the box's SizeDelta with the height the
 * text prefers. They change the language, the window or the visibility in between, since each of
 * these can leave an old height behind.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Platform.Extensions;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

public sealed class ScreenToolTests : GameTest
{
    [Fact]
    public void Single_coordinates_are_set_in_their_own_space()
    {
        SceneObject parent = new("Parent"), child = new("Child");
        parent.Transform.Position = new(10, 0, 0);
        child.Transform.SetParent(parent.Transform);
        child.Transform.Position = new(12, 3, 4);
        // The parent stands at x 10, which tells the two spaces apart. World z becomes 9, local x
        // 5 then gives world x 15, and the last call sets world y, which equals local y because
        // the parent is at y 0.
        child.Transform.SetWorldZ(9);
        Assert.Equal(new Vector3(12, 3, 9), child.Transform.Position);
        child.Transform.SetLocalXY(new Vector2(5, 6));
        Assert.Equal(new Vector3(15, 6, 9), child.Transform.Position);
        child.Transform.SetYPosition(1);
        Assert.Equal(new Vector3(5, 1, 9), child.Transform.LocalPosition);
    }

    [Fact]
    public void Bounds_hold_the_pivot_and_all_that_is_shown()
    {
        var root = new SceneObject("Root");
        root.Transform.Position = new(10, 0, 0);
        Quad("Left", 1, 2);
        Quad("Empty", 50, 0);
        Quad("Hidden", -30, 2).SetActive(false);
        // Left covers x 0 to 2 and the root's pivot adds 10. Empty has no size and does not count,
        // though it stands at 50. Only GetBoundsAll includes the hidden quad, whose left edge is
        // at -31. The name given in the last call leaves out that child whatever its case, so just
        // the pivot remains.
        Assert.Equal((0f, 10f), Wide(BoundsTool.GetBounds(root.Transform)));
        Assert.Equal((-31f, 10f), Wide(BoundsTool.GetBoundsAll(root.Transform)));
        Assert.Equal((10f, 10f), Wide(BoundsTool.GetBounds(root.Transform, "left")));

        SceneObject Quad(string name, float x, float size)
        {
            var o = Child(root, name);
            o.Transform.Position = new(x, 0, 0);
            o.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(size, size);
            o.AddComponent<MeshRenderer>();
            return o;
        }

        static (float, float) Wide(Bounds box) => (box.Min.x, box.Max.x);
    }

    [Fact]
    public void Names_and_dictionaries_become_texts()
    {
        Assert.Equal(("manualSegment", "A", "", null),
            ("ManualSegment".ToCamelCase(), "A".ToCamelCase(), "".ToCamelCase(), ((string?)null).ToCamelCase()));
        // Every "(Clone)" at the end is removed, not just one.
        Assert.Equal("Button", "Button(Clone)(Clone)".ReplaceCloneInValue());
        Assert.Equal("|a:1|b:2|", new Dictionary<string, int> { ["a"] = 1, ["b"] = 2 }.Print());
        // Each entry is followed by a bar and one bar opens the text, so an empty dictionary gives
        // a single bar.
        Assert.Equal("|", new Dictionary<string, int>().Print());
    }

    [Fact]
    public void A_box_grows_with_its_text_in_every_language_also_after_it_was_hidden()
    {
        var box = new SceneObject("Box", typeof(Rectangle));
        var rectangle = (Rectangle)box.Transform;
        var text = box.AddComponent<RichTextUI>();
        text.Text = "One";
        box.AddComponent<SetPreferedSizeForText>(s =>
        {
            s.tmpText = text;
            s.offset = 20;
        });
        Host.Step();
        var one = text.PreferredHeight;
        Assert.Equal(new Vector2(0, one + 20), rectangle.SizeDelta);
        // Hiding and showing the box must not cost it its link to language changes, which the rest
        // of the test relies on.
        box.SetActive(false);
        box.SetActive(true);
        Localization.Declare([Localization.English, new("Russian", "ru")]);
        text.Text = "One\nTwo";
        Localization.Set("ru");
        // No frame is stepped after Localization.Set, so the new size must be in place when that
        // call returns.
        Assert.Equal(new Vector2(0, text.PreferredHeight + 20), rectangle.SizeDelta);
        Assert.True(text.PreferredHeight > one);
    }

    [Fact]
    public void A_box_follows_a_text_that_has_a_size_for_each_language_also_while_it_is_hidden()
    {
        Localization.Declare([Localization.English, new("Russian", "ru")]);
        var text = new SceneObject("Box", typeof(Rectangle)).AddComponent<RichTextUI>(t => t.Text = "One");
        text.SceneObject.AddComponent<SetPreferedSizeForText>(s => s.tmpText = text);
        text.SceneObject.AddComponent<LocalizedText>();
        text.SceneObject.AddComponent<RichTextLocalize>(l =>
        {
            l.presets = [new() { name = "small", richTextData = """{"fontSize": 100}""" }, new() { name = "large", richTextData = """{"fontSize": 200}""" }];
            l.langRichTexts = [new() { lang = VornAppUILang.en, presetName = "small" },
                new() { lang = VornAppUILang.ru, presetName = "large" }];
        });
        Host.Step();
        var height = HeightOfBox();
        Localization.Set("ru");
        Assert.True(HeightOfBox() > height);
        text.SceneObject.SetActive(false);
        // The language goes back while the box is hidden, so it hears nothing of it and must catch
        // up when it is shown again.
        Localization.Set("en");
        text.SceneObject.SetActive(true);
        Host.Step();
        Assert.Equal(height, HeightOfBox());

        float HeightOfBox() => ((Rectangle)text.Transform).SizeDelta.y;
    }

    [Fact]
    public void A_box_is_only_as_high_as_the_largest_size_of_an_automatically_sized_text_needs()
    {
        SceneObject written = Box(t => t.FontSize = 40), automatic = Box(t =>
        {
            t.AutoSize = true;
            t.MaxSize = 40;
        });
        Host.Step();
        // A text that may grow to 40 must ask for the same height as one written at 40, not for
        // more because the size is automatic.
        Assert.Equal(((Rectangle)written.Transform).SizeDelta, ((Rectangle)automatic.Transform).SizeDelta);
        Assert.Equal(40, automatic.GetComponent<RichTextUI>()!.RenderedSize);

        static SceneObject Box(Action<RichTextUI> change)
        {
            var box = new SceneObject("Box", typeof(Rectangle));
            var text = box.AddComponent<RichTextUI>(t => t.Text = "Words");
            // Runs before the fitting component is added, so that the first measurement already
            // sees the changed font settings.
            change(text);
            box.AddComponent<SetPreferedSizeForText>(s => s.tmpText = text);
            return box;
        }
    }

    [Fact]
    public void A_box_grows_with_its_text_in_a_narrower_window()
    {
        var canvas = new SceneObject("Canvas", typeof(Canvas));
        var rectangle = (Rectangle)Child(canvas, "Box").AddComponent<RichTextUI>().Transform;
        // The anchors stretch the box across the canvas, so a narrower window narrows the text and
        // breaks its line. Both y anchors are 0.5, which makes SizeDelta.y the height itself.
        rectangle.AnchorMin = new(0, 0.5f);
        rectangle.AnchorMax = new(1, 0.5f);
        var text = rectangle.GetComponent<RichTextUI>()!;
        text.Text = "Words that fill one line of a wide window, but not of a narrow one";
        text.Wrapping = true;
        rectangle.SceneObject.AddComponent<SetPreferedSizeForText>(s => s.tmpText = text);
        Host.Step();
        var wide = rectangle.SizeDelta.y;
        Host.Resize(400, 768);
        Host.Step();
        Assert.Equal(text.PreferredHeight, rectangle.SizeDelta.y);
        Assert.True(text.PreferredHeight > wide);
    }
}
