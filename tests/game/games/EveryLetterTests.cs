/*
 * Plays whole games by script until each letter of a language has been won. The test sets all
 * ratings to the learned value, then alternates between the win script of the game and a fresh
 * load of its scene, and counts the letters whose rating has risen above that value.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace JollyDish.Tests.Games;

public sealed class EveryLetterTests : GameTest
{
    [Theory]
    [InlineData("TONGUE_FOOD", "en-US", 26)]
    [InlineData("TONGUE_FOOD", "ru-RU", 30)]
    [InlineData("ROLLER_COASTER", "en-US", 26)]
    [InlineData("ROLLER_COASTER", "ru-RU", 30)]
    [InlineData("ROLLER_COASTER", "fr-FR", 26)]
    [InlineData("WINTER_CANNON", "en-US", 26)]
    [InlineData("WINTER_CANNON", "ru-RU", 30)]
    public void Each_letter_of_the_alphabet_is_asked_and_can_be_won(string game, string language, int letters)
    {
        Rng.Seed(1);
        Host.Language = language;
        StartGame(game);
        Host.StepSeconds(1);
        // One right answer now makes a letter learned, so that the next one is asked.
        var learned = LSController.lsSettings.learnedCharRating;
        foreach (var letter in LSController.lsSettings.CurrentRatings) letter.rating = learned;
        int Won() => LSController.lsSettings.CurrentRatings.Count(letter => letter.rating > learned);

        // The limit of twelve games makes a letter that never comes up fail the count below
        // instead of looping forever.
        for (var games = 0; games < 12 && Won() < letters; games++)
        {
            Win(game);
            Scenes.Load(game);
            Host.StepSeconds(1);
        }
        Assert.Equal(letters, Won());
        AssertSilent();
    }

    private void Win(string game) => PlayToEnd($"include win/{game}.play");
}
