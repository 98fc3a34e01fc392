/*
 * Checks the preferences that steer the hand: the note that a scene has been launched once, and
 * the switches by which a component hides its hand or stops the hand's state machine.
 */
using JollyDishes;
using Kelvo.Engine;
using static Kelvo.ToolKit.HintHand.Omnix_HandFirstLunchScene;

namespace JollyDish.Tests;

public sealed class HandSwitchTests : MovingTest
{
    [Theory]
    [InlineData("PICCA", "PICCA")]
    [InlineData("SUPERHERO", "SUPERHERO_FirstLaunch")]
    public void The_first_launch_is_noted_where_it_overwrites_no_rating(string scene, string key)
    {
        // The name of the active scene chooses the key. SUPERHERO already keeps its rating under
        // its own name, so the note goes to a key with a suffix and the 0.4 must survive.
        Scenes.SetActive(Scenes.Create(scene));
        PlayerPrefs.SetFloat("SUPERHERO", 0.4f);
        Assert.True(IsFirstLunchScene());
        SetFirstLunch(true);
        Assert.Equal((false, 1, 0.4f), (IsFirstLunchScene(), PlayerPrefs.GetInt(key), PlayerPrefs.GetFloat("SUPERHERO")));
        SetFirstLunch(false);
        Assert.True(IsFirstLunchScene());
    }

    [Theory]
    [InlineData("JD2_HelpHandSwitcher", "JD2/HelpHand", false, false)]
    [InlineData("JD2_HelpHandSwitcher", "Omnix/DisableHelpHand", true, true)]
    [InlineData("JD3_HelpHandSwitcher", "Omnix/DisableHelpHand", true, false)]
    [InlineData("WJ_HandKiller", "JD2/HelpHand", false, true)]
    public void Switches_turn_a_hand_off(string component, string preference, bool shown, bool machineOn)
    {
        // The preference is set before the first step, so the component finds it in whichever of
        // the two frames it looks.
        PlayerPrefs.SetInt(preference, 1);
        var hand = Make($$"""with: { {{component}}: {}, StateMachine: { states: { Help: {} } } }""");
        Host.Step(2);
        Assert.Equal((shown, machineOn), (hand.ActiveSelf, hand.GetComponent<StateMachine>()!.Enabled));
        AssertSilent();
    }
}
