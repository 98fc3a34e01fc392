using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;
using Progress = Kelvo.ToolKit.Parents.QJ_ParentZoneCategoryProgress;

namespace Kelvo.ToolKit.Parents;

/// <summary>The root of the parents' zone. Stacks the sections, and animates each part when the part is scrolled into view.</summary>
[AlsoNamed("ParentsZone")]
public sealed partial class QJ_ParentZoneController : Script
{
    /// <summary>The template has room for three rows of medals. The card beside the medals is as high as two rows.</summary>
    private const int MostMedalRows = 3, LeastMedalRows = 2;

    public Canvas MainCanvas = null!;
    public Rectangle Content = null!;

    /// <summary>Fills up when the zone opens. Each part of the zone appears when a certain share is filled.</summary>
    public Image ScrollViewBackground = null!;

    /// <summary>The share of the background that is filled per second.</summary>
    public float ScrollViewBackgroundSpeed = 1.5f;

    /// <summary>The ease with which most parts grow.</summary>
    public Ease TweenEaseTitle = Ease.OutBack;

    /// <summary>The ease with which the frame of the child's card moves, and with which two of the titles grow.</summary>
    public Ease TweenEaseRamka = Ease.Flash;

    /// <summary>The frame of the child's card, and its title.</summary>
    public Transform GenderRamka = null!, GenderTitle = null!;
    public Transform RewardTitle = null!, FavouriteGamesTitle = null!, CategoriesTitle = null!;
    public Transform StatusGroup = null!, StatusText = null!, CloseButton = null!;

    /// <summary>The section of the favourite games. It has a 2D box collider of the same height.</summary>
    public Transform FavouritesGroup = null!;
    public Transform ProgressGroup = null!;
    public float GenderRamkaDuration = 0.5f, GenderTitleScaleDuration = 0.5f;
    public float RewardTitleScaleDuration = 0.5f, RewardMedalMoveDuration = 0.3f, RewardWaitingDuration = 0.02f;

    /// <summary>Also the duration for the text of the status.</summary>
    public float FavouriteGamesTitleScaleDuration = 0.5f;
    public float CategoriesTitleScaleDuration = 0.5f, CategoriesProgressAnimationDuration = 0.5f;
    public float StatusGroupMoveDuration = 0.3f, CloseButtonScaleDuration = 0.3f;

    protected override void OnStart()
    {
        MainCanvas.Camera = Camera.Main;
        PlayRecord.Read();
        ConstructParentZone();
        InitializeAnimation();
    }

    private void ConstructParentZone()
    {
        // Each category has a medal and a row of its own with its progress. The last row of medals may be incomplete.
        var progress = GetComponentInChildren<Progress>()!;
        var categories = progress.Shown.Count;
        var filledMedalRows = Mathf.CeilToInt((float)categories / QJ_ParentZoneRewards.Columns);
        var medalRows = Math.Max(LeastMedalRows, filledMedalRows);
        var unusedMedalRows = MostMedalRows - medalRows;
        var rise = unusedMedalRows * QJ_ParentZoneRewards.DistanceYBetweenRewards;
        FavouritesGroup.At += new Vector3(0, rise, 0);
        if (PlayRecord.Favourites(QJ_ParentZoneFavouriteGames.Count).Count == 0)
        {
            FavouritesGroup.SceneObject.SetActive(false);
            rise += FavouritesGroup.GetComponent<BoxCollider2D>()!.Size.y;
        }
        ProgressGroup.At += new Vector3(0, rise, 0);

        // The template has room for a row of each category, also of those that have no games.
        var unusedRows = progress.CategoryNames.Count - categories;
        // The distance is negative, because the rows lead downwards.
        var rowHeight = -Progress.ProgressCategory.DistanceBetweenProgressForms;
        Content.SetSize(axis: 1, Content.Size.y - rise - unusedRows * rowHeight);
    }

    private void InitializeAnimation()
    {
        IEnumerator[] parts =
        [
            Fill(), ChildCard(), Rewards(), Status(), Close(), Title(FavouriteGamesTitle, FavouriteGamesTitleScaleDuration),
            Title(CategoriesTitle, CategoriesTitleScaleDuration), Rows(),
        ];
        foreach (var part in parts) StartRoutine(part);
    }

    private IEnumerator Fill()
    {
        while (ScrollViewBackground.FillAmount < 1)
        {
            yield return null;
            ScrollViewBackground.FillAmount += ScrollViewBackgroundSpeed * Time.Delta;
        }
    }

    private IEnumerator ChildCard()
    {
        yield return Filled(0.5f);
        GenderRamka.MoveLocalTo(Vector3.Zero, GenderRamkaDuration).With(TweenEaseRamka)
            .Then(() => ScaleIn(GenderTitle, GenderTitleScaleDuration, TweenEaseRamka));
        ScaleIn(GenderRamka, GenderRamkaDuration, TweenEaseTitle);
    }

    private IEnumerator Rewards()
    {
        yield return Filled(0.75f);
        ScaleIn(RewardTitle, RewardTitleScaleDuration, TweenEaseRamka);
        while (!QJ_ParentZoneRewards.MedalsWereCreated) yield return null;
        foreach (var (index, medal) in QJ_ParentZoneRewards.RewardMedals.Index())
        {
            medal.MoveLocalTo(QJ_ParentZoneRewards.PlaceOf(index), RewardMedalMoveDuration);
            yield return Wait.RealSeconds(RewardWaitingDuration);
        }
    }

    private IEnumerator Status()
    {
        yield return Filled(0.75f);
        StatusGroup.MoveLocalTo(Vector3.Zero, StatusGroupMoveDuration);
        yield return Seen(StatusText);
        ScaleIn(StatusText, FavouriteGamesTitleScaleDuration, TweenEaseTitle);
    }

    private IEnumerator Close()
    {
        yield return Filled(0.9f);
        // The button grows where the map's button was, so the second tap of a double tap would close the zone again.
        var button = CloseButton.GetComponentInChildren<ButtonWidget>();
        button?.Enabled = false;
        ScaleIn(CloseButton, CloseButtonScaleDuration, TweenEaseTitle).Then(() => button?.Enabled = true);
    }

    private IEnumerator Title(Transform title, float seconds)
    {
        // The title of the rewards stands above these titles, so it appears first.
        while (RewardTitle.LocalScale.x < 1) yield return null;
        yield return Seen(title);
        ScaleIn(title, seconds, TweenEaseTitle);
    }

    private IEnumerator Rows()
    {
        // The medals are copies of the medals in the rows, so once they exist, all rows exist too.
        while (!QJ_ParentZoneRewards.MedalsWereCreated) yield return null;
        foreach (var row in Progress.ProgressCategories)
        {
            yield return Seen(row.TextPercent.Transform);
            StartRoutine(row.AnimationPercent(CategoriesProgressAnimationDuration));
            StartRoutine(row.AnimationFractionText(CategoriesProgressAnimationDuration));
            row.AnimationMedal(CategoriesProgressAnimationDuration);
        }
    }

    private Wait Filled(float share) => Wait.Until(() => ScrollViewBackground.FillAmount >= share);

    /// <summary>
    /// Waits until the part has come into sight from below or from a side. The part may already have left the screen at the top.
    /// </summary>
    private Wait Seen(Transform part) => Wait.Until(() =>
    {
        var screen = MainCanvas.Rectangle.Rect;
        var place = MainCanvas.Transform.InverseTransformPoint(part.Position);
        return place.y > screen.YMin && place.x > screen.XMin && place.x < screen.XMax;
    });

    private static Tween ScaleIn(Transform part, float seconds, Ease ease) => part.ScaleTo(Vector3.One, seconds).With(ease);
}
