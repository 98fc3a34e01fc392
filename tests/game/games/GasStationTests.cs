using Kelvo.Engine;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class GasStationTests : GameTest
{
    [Fact]
    public void The_driver_fits_the_tighter_side_of_the_seat()
    {
        var (food, seat) = (new SceneObject("Food"), new SceneObject("Seat"));
        food.AddComponent<BoxCollider>().Size = new(100, 50, 1);
        seat.AddComponent<BoxCollider2D>().Size = new(200, 150);
        new XJ_GAS_FoodDriverScale { currentFood = food, currentPlace = seat }.Enter();
        Assert.Equal(new Vector3(2, 2, 2), food.Transform.LocalScale);
    }

    [Fact]
    public void The_last_matching_number_gives_the_time()
    {
        var lookup = new QY_GAS_CheckName { stringVariable = 4, compareTo = new([4, 4, 5]), time = new([1f, 2f, 3f]), result = 0f };
        lookup.Enter();
        Assert.Equal(2, lookup.result.Value);
    }

    [Fact]
    public void A_sound_is_muted_only_while_the_state_lasts()
    {
        var source = new SceneObject("Music").AddComponent<AudioSource>();
        var action = new QY_GSS_MuteMainSound { soundGO = source.SceneObject, mute = true, waitEnd = true };
        action.Enter();
        Assert.True(source.Mute && !action.Finished);
        action.Exit();
        Assert.False(source.Mute);
    }
}
