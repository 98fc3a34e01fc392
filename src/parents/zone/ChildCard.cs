using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;
using static Kelvo.ToolKit.Parents.QJ_ParentZonePrefsKeys;

namespace Kelvo.ToolKit.Parents;

/// <summary>Shows the gender and the age of the child, or invites to the poll when the poll has not been answered.</summary>
[AlsoNamed("ChildCard")]
public sealed class QJ_ParentZoneGender : Script
{
    public SceneObject SceneObjectDefault = null!, SceneObjectBoy = null!, SceneObjectGirl = null!;
    public LocalizedText Caption = null!;

    protected override void OnStart()
    {
        int? gender = PlayerPrefs.HasKey(SelectedGender) ? PlayerPrefs.GetInt(SelectedGender) : null;
        SceneObjectDefault.SetActive(gender == null);
        SceneObjectBoy.SetActive(gender == 0);
        SceneObjectGirl.SetActive(gender == 1);
        // The gender is known without the age when the poll was left after its first question.
        var knowsAge = gender != null && PlayerPrefs.HasKey(SelectedAge);
        Caption.Term = knowsAge ? TermAge + StringUtils.PrintInt(PlayerPrefs.GetInt(SelectedAge)) : TermPassSurvey;
    }
}

/// <summary>Closes the zone and opens the poll.</summary>
[AlsoNamed("ZonePollButton")]
public sealed class QJ_ParentZoneOpenPoll : ButtonWidget
{
    /// <summary>The global variable that is 1 once the category map has checked whether it should offer the poll.</summary>
    internal const string PollChecked = "Omnix/PollChecked";

    public SceneObject? PollListener;
    public SceneObject ParentZone = null!;

    private bool opened;

    protected override bool DoBreakTouch() => opened || QJ_ParentZoneFeatureClose.WasJustDragged || base.DoBreakTouch();

    protected override void DoTouch()
    {
        if (opened || !PollListener) return;
        opened = true;
        base.DoTouch();
        // The next map checks again whether it should offer the poll.
        Globals.Set(PollChecked, 0);

        // The parents may have declined the poll for good. Opening the poll here takes their refusal back.
        LetMapsOfferPoll(true);

        Clone(PollListener);
        // The poll does not appear at once, so the zone stays for a moment longer.
        Destroy(ParentZone, 0.5f);
    }

    protected override void DoDestroy()
    {
        var hasAnswers = PlayerPrefs.HasKey(SelectedGender) && PlayerPrefs.HasKey(SelectedAge) && PlayerPrefs.HasKey(SelectedInterests);
        // Parents who have answered all questions are not asked again by a map, even if they have just opened the poll here.
        if (hasAnswers) LetMapsOfferPoll(false);
    }

    private static void LetMapsOfferPoll(bool allowed)
    {
        var flag = allowed ? 0 : 1;
        PlayerPrefs.SetInt(PollCompleted, flag);
        PlayerPrefs.SetInt(PollDontShowAgain, flag);
    }
}
