/*
 * Turns the finished category rows into the medal collection and the child's status. Both scripts
 * subscribe in OnStart to the event that the rows raise at the end of a frame, and unsubscribe
 * when destroyed. The medals and their flag are static, because the zone's controller polls the
 * flag and then moves each medal to its place.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Progress = Kelvo.ToolKit.Parents.QJ_ParentZoneCategoryProgress;

namespace Kelvo.ToolKit.Parents;

/// <summary>
/// Copies the medal from each row of <see cref="Progress"/> and adds a title. The copies wait below the screen until the zone moves them
/// in.
/// </summary>
[AlsoNamed("MedalCollection")]
public sealed class QJ_ParentZoneRewards : Script
{
    public const float DistanceXBetweenRewards = 333.33f, DistanceYBetweenRewards = 450;
    public const int Columns = 4;
    public static readonly Vector3 CorrectionPosition = new(-525, -300, 0);

    /// <summary>The titles, named like their categories.</summary>
    public List<SceneObject> TitlesUnderMedals = [];

    static QJ_ParentZoneRewards() => Statics.OnReset(Forget);

    public static List<Transform> RewardMedals { get; private set; } = [];
    public static bool MedalsWereCreated { get; private set; }

    /// <summary>
    /// Fills rows of four from the left, counting from 0. Medal 5 is in column 1 of row 1, so it
    /// lands at x = -525 + 333.33 = -191.67 and y = -300 - 450 = -750.
    /// </summary>
    public static Vector3 PlaceOf(int medal) =>
        CorrectionPosition + new Vector3(medal % Columns * DistanceXBetweenRewards, -(medal / Columns) * DistanceYBetweenRewards, -1);

    public void CreateRewards()
    {
        RewardMedals = Progress.ProgressCategories.ConvertAll(Copy);
        // Set last, because the controller starts to move the medals as soon as it sees this flag.
        MedalsWereCreated = true;
    }

    protected override void OnStart() => Progress.OnFinishCreateProgressForms += CreateRewards;

    protected override void OnDestroy()
    {
        Progress.OnFinishCreateProgressForms -= CreateRewards;
        // Without this, a zone opened later would find the flag still set and animate medals that
        // are already destroyed.
        Forget();
    }

    private static void Forget()
    {
        RewardMedals = [];
        MedalsWereCreated = false;
    }

    private Transform Copy(Progress.ProgressCategory row)
    {
        var medal = Clone(row.Medal.SceneObject, Transform).Transform;
        var halfScreen = Camera.Main?.Size ?? 0;
        // Only the height differs from the final place, so the medal later rises straight up.
        medal.LocalPosition = PlaceOf(row.Index) with { y = -3 * halfScreen };
        medal.LocalScale = Vector3.One;
        var title = TitlesUnderMedals.Find(named => named.Name == row.Name);
        Progress.ProgressCategory.Adopt(medal, title, new(75, -200, -1));
        if (!row.HasMedal) title?.GetComponent<RichTextBase>()?.Color = new(0.345f, 0.349f, 0.357f, 0.4f);
        return medal;
    }
}

/// <summary>Shows and stores the child's status, which is the number of medals.</summary>
[AlsoNamed("ChildStatus")]
public sealed class QJ_ParentZoneStatus : Script
{
    public LocalizedText StatusText = null!;

    public void SetTextOnStatus()
    {
        // Needs the complete list of rows, hence the call from the event and not from OnStart.
        var medals = Progress.ProgressCategories.Count(row => row.HasMedal);
        PlayerPrefs.SetInt(QJ_ParentZonePrefsKeys.StatusNumber, medals);
        StatusText.Term = QJ_ParentZonePrefsKeys.TermStatus + StringUtils.PrintInt(medals);
    }

    protected override void OnStart() => Progress.OnFinishCreateProgressForms += SetTextOnStatus;
    protected override void OnDestroy() => Progress.OnFinishCreateProgressForms -= SetTextOnStatus;
}
