using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.Platform.ParentalQuiz;

public sealed class LoadingPhrasesData : DataAsset
{
    public bool IsEnabled = true;
    public string AgeTerm = "", GenderTerm = "", PreferencesTerm = "";

    /// <summary>The terms of the phrases that fit the answers.</summary>
    public List<string> PickedTerms { get; } = [];

    public void Reset() => PickedTerms.Clear();
}

/// <summary>The text under the loading bar of the last page: phrases that fit the answers, or a percentage.</summary>
public sealed class LoadingPhrasesPresenter : Script
{
    /// <summary>The object of this text also has a <see cref="LocalizedText"/>.</summary>
    public RichText Display = null!;
    public LoadingPhrasesData config = null!;

    [Inject] private ParentQuizAnswersData parentQuizAnswersData = null!;
    private int currentPhraseIndex, shownPercent = -1;
    private float nextPhraseAt;

    public bool IsConditionsPassed => config.IsEnabled && (HasAge || HasGender || HasPreferences);
    public float ProgressStep => 1f / Math.Max(1, config.PickedTerms.Count);

    private bool HasAge => parentQuizAnswersData.Age != Age.@null;
    private bool HasGender => parentQuizAnswersData.Gender != Gender.@null;
    private bool HasPreferences => parentQuizAnswersData.ChildPreferences.AnswerCount > 0;

    public void FillPickedTerms()
    {
        if (HasAge) config.PickedTerms.Add(config.AgeTerm);
        if (HasGender) config.PickedTerms.Add(config.GenderTerm);
        if (HasPreferences) config.PickedTerms.Add(config.PreferencesTerm);
    }

    /// <summary>Returns one phrase after the other. After the last phrase, every call returns the last phrase again.</summary>
    public string NextPhrase()
    {
        var phrase = config.PickedTerms[Math.Min(currentPhraseIndex, config.PickedTerms.Count - 1)];
        currentPhraseIndex++;
        return phrase;
    }

    public void ShowPhrase(float progress)
    {
        if (progress < nextPhraseAt || config.PickedTerms.Count == 0) return;
        Display.GetComponent<LocalizedText>()!.Term = NextPhrase();
        nextPhraseAt += ProgressStep;
    }

    public void ShowPercentage(float progress)
    {
        var percent = (int)(progress * 100);
        if (percent == shownPercent) return;
        shownPercent = percent;
        Display.Text = $"{percent} %";
    }

    protected override void OnWake() => config.Reset();
}

public sealed class LoadingPhrasesDataDto
{
    public bool IsEnabled = true;
}

/// <summary>Switches the phrases on or off by a remote setting, which can arrive before or after the view opens.</summary>
public sealed class LoadingPhrasesDataSetter : Script
{
    public LoadingPhrasesData data = null!;

    protected override void OnWake()
    {
        RemoteConfig.Initialized += ReadSoon;
        if (RemoteConfig.IsInitialized) Read();
    }

    protected override void OnDestroy() => RemoteConfig.Initialized -= ReadSoon;

    private void ReadSoon() => MainThreadQueue.Dispatch(Read);
    private void Read() => data.IsEnabled = RemotesData.UI.LoadingPhrases.Read<LoadingPhrasesDataDto>()?.IsEnabled ?? true;
}
