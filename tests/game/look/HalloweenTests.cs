/*
 * Tests three placement actions by entering each on a hand-made scene and reading back the field
 * that Enter has overwritten.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace JollyDish.Tests.Look;

public sealed class HalloweenTests() : GameTest(2000, 1000)
{
    [Theory]
    [InlineData(384, 900, 468, -66)]
    [InlineData(384, -900, -468, -84)]
    [InlineData(100, 900, 0, -75)]
    public void A_random_place_stays_inside_the_view(float size, float at, float x, float y)
    {
        // The view is twice as wide as high. A start at 900 or -900 lies so far out that a random
        // shift of 50 cannot matter; with size 100 no room is left, so x becomes 0.
        AddCamera().Size = size;
        var action = new Halloween_RandPos { Owner = new("Ghost"), distance = 50f, resPos = Vector3.Zero };
        action.Owner.Transform.Position = new(at, at, 7);
        action.Enter();
        Assert.Equal(new(x, y, 7), action.resPos.Value);
    }

    [Theory]
    [InlineData(0, 460.8f)]
    [InlineData(-884, -400)]
    public void What_falls_begins_above_the_view(float cameraY, float y)
    {
        // 460.8 is 1.2 times the size. From -884 that would give -423.2, but -400 is expected.
        AddCamera(y: cameraY).Size = 384;
        var action = new Halloween_fanfaraPos { Owner = new("Fanfare"), startPosition = Vector3.Zero };
        action.Enter();
        Assert.Equal(y, action.startPosition.Value.y, 0.01f);
    }

    /// <summary>
    /// Index 5 gives 5 - 1 = 4, so row 4 / 3 = 1 and place 4 % 3 = 1. Outside 1 to 9 the parent
    /// stays.
    /// </summary>
    [Theory]
    [InlineData(5, "1.1")]
    [InlineData(9, "2.2")]
    [InlineData(10, "Floor")]
    [InlineData(0, "Floor")]
    public void Slots_count_from_one(int index, string slot)
    {
        var floor = new SceneObject("Floor");
        for (var row = 0; row < 3; row++)
        {
            var holder = Child(Child(floor, "Row"), "Slots");
            for (var place = 0; place < 3; place++) Child(holder, $"{row}.{place}");
        }
        Globals.Set("Ebbot_Halloween_Index", index);
        Globals.Set("Ebbot_Halloween_TanecGO", floor);
        var action = new Halloween_Reparent { parent = floor };
        action.Enter();
        Assert.Equal(slot, action.parent.Value!.Name);
    }
}
