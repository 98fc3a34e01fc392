/*
 * Plays a game's script until its level variable reads 2, restarts the host and starts the game
 * again, to check that the level is still 2 while the round is 1. Both runs go through Play, which
 * seeds the random numbers alike before the game starts.
 */
using Kelvo.Engine;

namespace JollyDish.Tests.Games;

public sealed class KeptLevelTests : GameTest
{
    [Theory]
    [InlineData("AMBAR_LEVELS_SC", "Game in Seek", "$$QZ/AMB/LevelNum", "hiders")]
    [InlineData("PICCA_LEVELS", "Kitchen in Roll", "Kitchen$level", "pizza")]
    public void A_game_closed_in_its_second_level_opens_there_again(string game, string ready, string level, string move)
    {
        Play(game, $"""
            wait {ready}
            expect {level} = 1
            repeat until {level} = 2
              include shared/{move}.play
            end
            """);
        Host.Restart();
        Play(game, $"""
            wait {ready}
            expect {level} = 2 and $$Game/Round = 1
            """);
    }

    private void Play(string game, string lines)
    {
        Rng.Seed(1);
        StartGame(game);
        Host.Step();
        PlayToEnd(lines);
        AssertSilent();
    }
}
