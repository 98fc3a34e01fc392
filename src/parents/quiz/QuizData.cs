using System.Diagnostics.CodeAnalysis;
using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.Platform.ParentalQuiz;

/// <summary>The remote settings of the questionnaire.</summary>
public sealed class QuizData
{
    /// <summary>Whether the questionnaire has a skip button, a close button and a page at its end.</summary>
    public bool Skip = true, Close = true, FinishPage = true;

    /// <summary>The questions to show, in their order. A null in the remote text keeps the default.</summary>
    [AllowNull] public string Pages { get; set => field = value ?? field; } = "1,2,3,4,5";

    public static QuizData Current => FromJson(RemotesData.QuizRemotes.Survey.Value);

    /// <summary>Returns the defaults when the text can't be read.</summary>
    public static QuizData FromJson(string json) => RemoteRecord.Parse<QuizData>(json, nameof(QuizData)) ?? new();

    /// <summary>Returns the first page, each page of the list once, and the last page.</summary>
    public int[] ChoosePages(int count)
    {
        var last = count - 1;
        var listed = Pages.Split(',').Select(piece => int.TryParse(piece, out var page) ? page : 0);
        return [0, .. listed.Where(page => page > 0 && page < last).Distinct(), last];
    }
}

public enum ButtonType { Close = 0, Skip = 1 }

public sealed class HideButtonByRemote : Script
{
    public ButtonType ButtonType;

    protected override void OnStart() =>
        SceneObject.SetActive(ButtonType == ButtonType.Skip ? QuizData.Current.Skip : QuizData.Current.Close);
}
