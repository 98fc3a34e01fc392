namespace JollyDishes;

/// <summary>What the games have told <see cref="QX_Analytics"/> in this run. A text is null until it is first set.</summary>
public sealed class PerGameFacts
{
    // Every game
    public string? miniGameName, escapeStage, miniGameTime, escapeSource, miniGameActionJD3, gameNumberMiniGames, escapeButtonMiniGames;
    public int allGameCount, gameNumber, inGameTime, gameNumberSession;

    // The start scene
    public string? sourceExit, source;
    public int timeStart, tapInteractive, tapInfo, tapExit;

    // The cookie factory
    public string? escapeSourceFOC;
    public int passingFOC;

    // The gas station
    public string? gasInGasStation, escapeSourceGSS, fuelType, fuelOptions;

    // The superhero
    public string? escapeSourceSRH, cloakSRH, hintsSRH;
    public int letterSRH, hitSRH, flySRH;

    // The jelly rope
    public string? escapeSourceJYR, skipJYR, accelerometerJYR, tapJYR, swipeJYR;
    public int accelerometerLetterJYR, tapLetterJYR, swipeLetterJYR, accelerometerUsedJYR, tapUsedJYR, swipeUsedJYR;
}
