/*
 * Tests the actions of the elevator game one at a time, then the analytics of three games in a
 * running scene. Each action is built with its fields set, entered, and read back through those
 * same fields: the plan of foods and weights, the result on the balance, and the spoken
 * comparison. The last test reads PlayerPrefs instead, where each game's keys have their own
 * prefix.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Games;
using static Kelvo.ToolKit.Games.XJ_JD3_FunnelAnalytics;

namespace JollyDish.Tests.Games;

public sealed class ElevatorTests : GameTest
{
    [Theory]
    [InlineData(4, 1, 3, 3)]
    [InlineData(5, 2, 4, 5)]
    [InlineData(10, 2, 9, 10)]
    public void Every_plan_offers_a_right_weight_for_each_position(int most, int fewestFoods, int mostFoods, int heaviest)
    {
        var plan = new XJ_LIFT_GenerateValues
        {
            MaxValue = most,
            SaveGiriArray = new([]),
            SaveFoodNumsArray = new([]),
            SaveStageArray = new([]),
            SaveFoodStageArray = new([]),
            TrueWeightNumsArray = new([]),
        };
        var lastIsFewest = 0;
        for (var game = 0; game < 200; game++)
        {
            plan.Enter();
            var foods = plan.SaveFoodNumsArray.Items;
            // Counts the games whose third food weighs least. With equal chances that would be
            // about 67 of 200, so the range of 30 to 140 at the end catches an order that hardly
            // varies.
            if (foods[2] == foods.Min()) lastIsFewest++;
            var positions = plan.SaveStageArray.Items;
            Assert.Equal([1, 2, 3], positions.Order());
            // The second array is the first turned by one place: positions [2, 3, 1] must give [1,
            // 2, 3].
            Assert.Equal([positions[2], positions[0], positions[1]], plan.SaveFoodStageArray.Items);
            Assert.Equal(3, foods.Distinct().Count(count => count >= fewestFoods && count <= mostFoods));
            Assert.All(plan.SaveGiriArray.Items, weight => Assert.InRange(weight, 1, heaviest));
            // The weights lie in one flat list, three for each stage, so items 3 to 5 belong to
            // stage 1.
            foreach (var (stage, offered) in plan.SaveGiriArray.Items.Chunk(3).Index())
            {
                Assert.Contains(plan.TrueWeightNumsArray[stage], offered);
                // The positions 1, 2 and 3 want less, the same and more than the foods weigh.
                Assert.Equal(positions[stage] - 2, Math.Sign(plan.TrueWeightNumsArray[stage] - foods[stage]));
            }
        }
        Assert.InRange(lastIsFewest, 30, 140);
    }

    [Theory]
    [InlineData("mm", 4, 1, "mm Vesi_11 Lift_ShortMove equal = True")]
    [InlineData("td", 5, 2, "dt Vesi_02 Lift_LongMove more > True")]
    [InlineData("dt", 3, 1, "td Vesi_20 Lift_LongMove less < False")]
    public void A_weight_against_four_foods_moves_the_balance(string before, int weight, int wanted, string outcome)
    {
        var signs = new SceneObject("Signs");
        // currentZnak must end as one of these three children. It starts as the holder itself, so
        // an action that leaves it alone fails on the name.
        foreach (var sign in (string[])[">", "<", "="]) new SceneObject(sign, typeof(RichText)).Transform.SetParent(signs.Transform);
        var check = new XJ_LIFT_CHECKWEIGHT
        {
            lPlecho = weight,
            rPlecho = 4,
            currentAnimState = before,
            trueStageIndex = wanted,
            znakHolder = signs,
            AnimationName = "",
            currentAnimSound = "",
            currentSoundZnak = "",
            successBool = false,
            currentZnak = signs,
        };
        check.Enter();
        Assert.Equal(outcome, $"{check.currentAnimState} {check.AnimationName} {check.currentAnimSound} {check.currentSoundZnak} "
            + $"{check.currentZnak.Value!.Name} {check.successBool.Value}");
        Assert.Equal(check.successBool.Value ? new(0, 1, 0, 1) : new(1, 0, 0, 1), check.currentZnak.Value.GetComponent<RichText>()!.Color);
    }

    [Theory]
    [InlineData("en", 7, 3, "en/7, en/more than, en/3")]
    [InlineData("tr", 7, 3, "tr/7, tr/_COMPARATIVE/3ten, tr/_COMPARATIVE/more than")]
    [InlineData("tr", 4, 4, "tr/4, tr/_COMPARATIVE/equal to, tr/4")]
    public void A_comparison_follows_the_order_of_its_language(string language, int first, int second, string words)
    {
        // For "tr" the second number comes before the comparing word and carries a suffix: "3ten",
        // then "more than". With equal numbers the order is that of English.
        var speech = new XJ_LIFT_BuildCompareString { Owner = new("Game"), GameLang = language, FirstNum = first, SecondNum = second };
        speech.Enter();
        Assert.Equal(words, $"{speech.FirstSound}, {speech.SecondSound}, {speech.ThirdSound}");
    }

    [Fact]
    public void Nothing_more_of_a_comparison_is_said_when_the_next_one_begins()
    {
        var speech = new XJ_LIFT_BuildCompareString { Owner = new("Game"), GameLang = "en", FirstNum = 7, SecondNum = 3 };
        speech.Enter();
        // 3 against 3 is a tie, so "more than" could only be left over from the first comparison,
        // of 7 with 3.
        speech.FirstNum = 3;
        speech.Enter();
        Host.StepUntil(() =>
        {
            Assert.False(Host.Hears("more than"));
            return speech.Finished;
        });
    }

    [Theory]
    [InlineData("JOLLY_ELEVATOR", "True")]
    [InlineData("SPACEPORT", "False")]
    [InlineData("SPACE_TRIP", "False")]
    public void Each_game_feeds_its_own_funnel(string game, string answerAfterThirdStep)
    {
        var key = $"Omnix/Analytics/{game}/";
        PlayerPrefs.SetInt(key + "LaunchCount", 4);
        PlayerPrefs.SetInt(key + "GameStageCounter", 3);
        StartGame(game);
        Host.Step(10);
        Assert.Equal((5, 1), (PlayerPrefs.GetInt(key + "LaunchCount"), PlayerPrefs.GetInt(key + "GameStageCounter")));
        Assert.Equal(game == "SPACE_TRIP", PlayerPrefs.GetString(key + "Fly_eventSended") == "False");

        // The fourth step goes first and sets the answer to True in all three games. The third
        // step then turns it to False, except in JOLLY_ELEVATOR.
        new XJ_JD3_FunnelAnalytics { funnelEvent = FunnelEvent.fourth }.Enter();
        Assert.Equal("True", PlayerPrefs.GetString(key + "RightAnswerPutOn"));
        new XJ_JD3_FunnelAnalytics { funnelEvent = FunnelEvent.third }.Enter();
        Assert.Equal(answerAfterThirdStep, PlayerPrefs.GetString(key + "RightAnswerPutOn"));
    }
}
