/*
 * Checks how background music fades, falls silent and comes back as scenes change. Two players are
 * covered: FadingPlayer builds one that cross-fades when SwitchMusic is called, and
 * OpenGameWithTune builds one with a source for the menu and another for the game, which follows
 * scene loads and the musicOn and musicOff messages. The tests act in the middle of a fade, step
 * past its end and then look at the sources.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.FoodMap;

namespace JollyDish.Tests.Content;

public sealed class MusicTests : GameTest
{
    [Fact]
    public void A_switch_during_a_cross_fade_leaves_one_source_with_the_last_tune()
    {
        var player = FadingPlayer();
        var manager = player.GetComponent<Omnix_BackGroundMusicManager>()!;
        manager.SwitchMusic("A");
        Host.StepSeconds(0.2f);
        // Comes 0.2 seconds into a fade of 0.5, while the first tune is still on its way. The 0.6
        // seconds that follow outlast a whole fade, so any source left over by then would stay for
        // good.
        manager.SwitchMusic("B");
        Host.StepSeconds(0.6f);
        var source = Assert.Single(player.GetComponents<AudioSource>());
        Assert.Equal(("second", 1f, true), (source.Clip!.Name, source.Volume, source.Playing));
    }

    [Fact]
    public void The_silent_scene_also_silences_a_tune_that_is_still_fading_in()
    {
        var player = FadingPlayer();
        var manager = player.GetComponent<Omnix_BackGroundMusicManager>()!;
        manager.SwitchMusic("A");
        Host.StepSeconds(0.2f);
        // This scene stands in no list of dicSoundScene, and the player answers it by muting
        // instead of choosing a tune.
        manager.SwitchMusic("CARTOON_TEST");
        Host.StepSeconds(0.6f);
        Assert.True(Assert.Single(player.GetComponents<AudioSource>()).Mute);
    }

    [Fact]
    public void A_graph_can_silence_the_games_music_for_a_while()
    {
        var music = new SceneObject("Music").AddComponent<BackgroundSound>().GetComponent<AudioSource>()!;
        new BackgroundSoundControl { OnOff = BackgroundSoundControl.Status.OFF }.Enter();
        Author("scenes/Second room.yaml", "- name: Thing");
        // Loading another scene while the music is off must not bring it back; only the ON action
        // may do that.
        Host.Load("Second room", LoadMode.Additive);
        Assert.True(music.Mute);
        new BackgroundSoundControl { OnOff = BackgroundSoundControl.Status.ON }.Enter();
        Assert.False(music.Mute);
    }

    [Fact]
    public void A_game_brings_its_own_tune_and_turning_it_off_moves_nothing_else()
    {
        var (menu, game) = OpenGameWithTune();
        Assert.Equal((0f, 0.5f, true), (menu.Volume, game.Volume, Host.Hears("tune")));

        // The move takes 5 seconds and must still be running after 0.6, which shows that ending
        // the music fade leaves other animations alone.
        var move = Host.Find("Thing").Transform.MoveTo(Vector3.One, 5);
        Messenger.Broadcast("Omnix/musicOff");
        Host.StepSeconds(0.6f);
        Assert.Equal((0f, false), (game.Volume, move.Done));
    }

    [Fact]
    public void A_game_that_starts_again_while_its_tune_fades_out_has_its_tune_again()
    {
        var (_, game) = OpenGameWithTune();
        Messenger.Broadcast("Omnix/musicOff");
        Host.StepSeconds(0.2f);
        // The fade-out is still under way here. It has to give way to the new start, or it would
        // pull the volume down to 0 after the load.
        Host.Load("GAME");
        Host.StepSeconds(0.6f);
        Assert.Equal(0.5f, game.Volume);
    }

    /// <summary>
    /// The tune has to return whether or not the map sends musicOn between the two visits.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_game_that_is_opened_again_from_the_map_has_its_tune_again(bool mapTurnsMusicOn)
    {
        var (_, game) = OpenGameWithTune();
        Scenes.Unload("GAME");
        Host.Step(2);
        Assert.False(game.Playing);
        if (mapTurnsMusicOn) Messenger.Broadcast("Omnix/musicOn");
        Host.Step(2);
        Host.Load("GAME", LoadMode.Additive);
        Host.StepSeconds(0.6f);
        Assert.Equal((0.5f, true), (game.Volume, game.Playing));
    }

    /// <summary>
    /// Returns both sources once the change from menu to game is over, with the menu at volume 0
    /// and the game at 0.5.
    /// </summary>
    private (AudioSource menu, AudioSource game) OpenGameWithTune()
    {
        Author("scenes/ICONS.yaml", "- name: Map");
        Author("scenes/GAME.yaml", "- name: Thing");
        var player = new SceneObject();
        // Host.Load("ICONS") replaces the scene, and the player has to outlive that.
        Scenes.Keep(player);
        var menu = player.AddComponent<AudioSource>();
        var game = player.AddComponent<AudioSource>();
        menu.Clip = Clip(9);
        player.AddComponent<Omnix_PlayBackgroundSound>(music =>
        {
            music.sourceMain = menu;
            music.sourceBack = game;
            // The tune belongs to GAME because both stand at index 0.
            music.games = new GamesOrder { vs = ["GAME"], audioClips = [Clip(9, "tune")] };
        });
        Host.Load("ICONS");
        Host.Load("GAME", LoadMode.Additive);
        Host.StepSeconds(0.6f);
        return (menu, game);
    }

    private SceneObject FadingPlayer()
    {
        PlayerPrefs.SetString("Omnix/BackgroundMusic", "on");
        var player = new SceneObject();
        var source = player.AddComponent<AudioSource>();
        var manager = player.AddComponent<Omnix_BackGroundMusicManager>();
        manager.audioSource = source;
        manager.timeFade = 0.5f;
        manager.dicSoundScene = new() { [Clip(9, "first")] = ["A"], [Clip(9, "second")] = ["B"] };
        return player;
    }
}
