/*
 * Drives a horizontal strip of pages through arrows, timers, drags and changes of scale, and
 * checks which page is current and where the pages stand. Make builds the camera, the pages and
 * the swiper, lets a test change the settings, and runs two frames. The tests then move time or a
 * finger through Host, usually wait until the strip is no longer in motion, and compare indices
 * and world positions.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Shell;

namespace JollyDish.Tests.Shell;

/// <summary>A strip of three pages.</summary>
public sealed class SwiperTests : GameTest
{
    [Fact]
    public void One_without_ends_goes_round()
    {
        var strip = Make(s => s.Repeating = true);
        // Seven turns pass the end twice: the index runs 1, 2, 0, 1, 2, 0, 1, which is the number
        // of turns modulo 3.
        for (var turns = 1; turns <= 7; turns++)
        {
            strip.MoveRight();
            Host.StepUntil(() => !strip.InMotion);
            Assert.Equal(turns % 3, strip.CurrentPageIndex);
            Assert.Equal(0, strip.CurrentPage.Position.x, 2f);
        }
    }

    /// <summary>
    /// Fewer pages than usual are the hard case for a strip that goes round, and a scale of -1
    /// mirrors the x axis, so that right and left change places in the world.
    /// </summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 1)]
    [InlineData(3, -1)]
    public void One_without_ends_rests_between_turns_even_if_it_is_short_or_mirrored(int count, float scale)
    {
        var group = new SceneObject("Group");
        group.Transform.LocalScale = new(scale, 1, 1);
        var strip = Make(s =>
        {
            s.Repeating = true;
            s.Pages = s.Pages[..count];
            // Without keeping the world placement, the strip takes over the scale of the group,
            // which is what the mirrored case needs.
            s.RefObject.SetParent(group.Transform, keepWorld: false);
        });
        Host.Step(2);
        float[] Places() => [.. strip.Pages.Select(p => p.Position.x)];
        var before = Places();
        Host.Step();
        // The comparison is exact, so a strip that shifts its pages by even a little in each
        // resting frame fails.
        Assert.Equal(before, Places());
        Assert.Equal(0, before[0]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_arrow_leads_back_from_the_first_page_only_if_there_are_no_ends(bool endless)
    {
        var arrow = new SceneObject("Arrow");
        var strip = Make(s => s.Repeating = endless);
        new SceneObject("Controls").AddComponent<CarouselControls>(c =>
        {
            c.Swiper = strip;
            c.LeftArrow = arrow;
        });
        Host.Step();
        Assert.Equal(endless, arrow.ActiveSelf);
    }

    [Fact]
    public void One_without_ends_keeps_its_page_when_the_window_changes()
    {
        var strip = Make(s => s.Repeating = true);
        // Five turns on three pages end on index 2, so the strip has gone round once before the
        // window changes.
        for (var turns = 0; turns < 5; turns++)
        {
            strip.MoveRight();
            Host.StepUntil(() => !strip.InMotion);
        }
        Host.Resize(1680, 720);
        Host.Step();
        Assert.Equal(2, strip.CurrentPageIndex);
        Assert.Equal(0, strip.CurrentPage.Position.x, 2f);
    }

    [Fact]
    public void One_that_turns_by_itself_begins_anew_after_the_last_page()
    {
        var strip = Make(s =>
        {
            s.AutoScroll = true;
            s.AutoScrollDelay = 2;
        });
        List<int> pages = [];
        // The page is read at about 1.9, 3.9, 5.9 and 7.9 seconds, just before the next turn is
        // due. The remaining 0.1 seconds complete each delay of 2 seconds.
        for (var i = 0; i < 4; i++)
        {
            Host.StepSeconds(1.9f);
            pages.Add(strip.CurrentPageIndex);
            Host.StepSeconds(0.1f);
        }
        Assert.Equal([0, 1, 2, 0], pages);
    }

    [Fact]
    public void One_that_turns_by_itself_skips_no_page_after_it_was_locked()
    {
        var strip = Make(s =>
        {
            s.AutoScroll = true;
            s.AutoScrollDelay = 2;
        });
        strip.LockInput(true);
        // The lock lasts longer than two delays. Afterwards 0.9 seconds are less than one delay,
        // so the first page must still be there; a turn saved up during the lock would show as
        // index 1.
        Host.StepSeconds(5);
        strip.LockInput(false);
        Host.StepSeconds(0.9f);
        Assert.Equal(0, strip.CurrentPageIndex);
    }

    [Fact]
    public void One_that_turns_by_itself_stays_under_a_finger_that_lands_just_then()
    {
        new SceneObject("Area").AddComponent<BoxCollider>().Size = new(9000, 900, 1);
        var strip = Make(s =>
        {
            s.TouchableAreaName = "Area";
            s.AutoScrollDelay = 2;
        });
        // The finger lands 4, 3, 2 and 1 frames before the turn, with 120 frames taken as the
        // delay of 2 seconds. The counter stands on both sides of the comparison so that a failure
        // tells which frame it was.
        for (var framesLeft = 4; framesLeft > 0; framesLeft--)
        {
            strip.AutoScroll = true;
            Host.Step(120 - framesLeft);
            Host.TouchDown(1, new(500, 384));
            Host.StepSeconds(1);
            Assert.Equal((framesLeft, 0), (framesLeft, strip.CurrentPageIndex));
            // Switched off before the finger lifts, so that no turn of its own falls between two
            // rounds and the next round starts on the first page.
            strip.AutoScroll = false;
            Host.TouchUp(1, new(500, 384));
            Host.Step(2);
        }
    }

    [Fact]
    public void One_that_is_thrown_against_its_end_stays_there()
    {
        new SceneObject("Area").AddComponent<BoxCollider>().Size = new(9000, 900, 1);
        var strip = Make(s => s.TouchableAreaName = "Area");
        // Two throws to the left are enough to reach the last of three pages, so the third one
        // pushes against the end.
        for (var i = 0; i < 3; i++) Host.Drag(new Vector2(900, 384), new(100, 384), frames: 5);
        Host.StepUntil(() => !strip.InMotion);
        Assert.Equal(2, strip.CurrentPageIndex);
    }

    [Fact]
    public void One_in_a_scaled_group_has_its_pages_side_by_side_and_follows_the_finger()
    {
        new SceneObject("Area").AddComponent<BoxCollider>().Size = new(9000, 900, 1);
        var group = new SceneObject("Group");
        group.Transform.LocalScale = new(0.5f, 0.5f, 1);
        var strip = Make(s =>
        {
            s.TouchableAreaName = "Area";
            s.RefObject.SetParent(group.Transform, keepWorld: false);
            s.RefObject.LocalScale = new(0.8f, 0.8f, 1);
        });
        // A page is 400 wide and is scaled by 0.5 and by 0.8, which makes 160 in the world. The
        // places are therefore 0, 160 and 320.
        Assert.Equal([0f, 160, 320], strip.Pages.Select(p => p.Position.x));

        // More than half a page.
        Camera.Main!.Size = Screen.Height / 2f;
        // With this camera size one pixel is one world unit. The finger travels 100, and half of a
        // scaled page is 80.
        Host.Drag(new Vector2(600, 384), new(500, 384), frames: 60);
        Host.StepUntil(() => !strip.InMotion);
        Assert.Equal((1, 0f), (strip.CurrentPageIndex, MathF.Round(strip.CurrentPage.Position.x)));
    }

    [Fact]
    public void One_in_a_popup_that_grows_and_shrinks_away_keeps_its_pages_side_by_side()
    {
        new SceneObject("Area").AddComponent<BoxCollider>().Size = new(9000, 900, 1);
        var popup = new SceneObject("Popup");
        popup.Transform.LocalPosition = new(100, 0);
        // The popup starts with a scale of zero, so the swiper is set up while its pages have no
        // extent in the world.
        popup.Transform.LocalScale = default;
        var strip = Make(s =>
        {
            s.TouchableAreaName = "Area";
            s.RefObject.SetParent(popup.Transform, keepWorld: false);
        });
        // The scale of almost zero comes first because a width or place computed from it must not
        // survive into the full size. There the pages stand at 100, 500 and 900: the place of the
        // popup plus 400 for each page.
        foreach (var scale in (float[])[1e-7f, 1])
        {
            popup.Transform.LocalScale = new(scale, scale, 1);
            Host.Step();
        }
        Assert.Equal([100f, 500, 900], strip.Pages.Select(p => p.Position.x));

        Host.TouchDown(1, new(500, 384));
        Host.Step(2);
        // The popup vanishes and returns while the finger is still down, so a drag is under way at
        // a scale of zero. The pages must come back to the same places.
        popup.Transform.LocalScale = default;
        Host.Step(2);
        popup.Transform.LocalScale = Vector3.One;
        Host.TouchUp(1, new(500, 384));
        Host.Step(2);
        Assert.Equal([100f, 500, 900], strip.Pages.Select(p => p.Position.x));
    }

    private HorizontalObjectsSwiper Make(Action<HorizontalObjectsSwiper> settings)
    {
        AddCamera();
        var pages = Enumerable.Range(0, 3).Select(_ =>
        {
            var page = new SceneObject("Page", typeof(MeshFilter), typeof(MeshRenderer));
            page.GetComponent<MeshFilter>()!.SharedMesh = Mesh.Quad(400, 100);
            return page.Transform;
        }).ToList();
        var strip = new SceneObject("Strip");
        foreach (var page in pages) page.SetParent(strip.Transform);
        var swiper = new SceneObject("Swiper").AddComponent<HorizontalObjectsSwiper>(s =>
        {
            s.RefObject = strip.Transform;
            s.Pages = pages;
            s.PagesTerms = ["", "", ""];
            // The test's own settings run last, so they can override the defaults above, for
            // instance cut the list of pages or put the strip under another parent.
            settings(s);
        });
        Host.Step(2);
        return swiper;
    }
}
