/*
 * Builds one category's row from a form and fills it with the child's results. The constructor
 * finds the parts, then Dress places them and hides the percent text and the medal by scaling them
 * to zero. The three animation methods later reveal the results, so a row that is never animated
 * keeps "0/0" and shows no medal. Wins are read from PlayRecord on each access, but the gold or
 * grey medal is picked only once, at construction.
 */
using System.Collections;
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Parents;

public sealed partial class QJ_ParentZoneCategoryProgress
{
    /// <summary>One row: the name plate, the progress bar, the number of games won, and the medal.</summary>
    public sealed class ProgressCategory
    {
        public const int DistanceBetweenProgressForms = -300;

        /// <summary>
        /// Dress must come last, because it uses the name, goal, colour and parts set before it.
        /// The form must contain the named children.
        /// </summary>
        public ProgressCategory(string name, SceneObject form, SceneObject? plate, int index, int goal)
        {
            Name = name;
            Index = index;
            CountGamesNeedForAchievement = goal;
            categoryProgressForm = form;
            categoryFormName = plate;
            color = IconsPool.Order.ColorOf(name);
            var row = form.Transform;
            PercentProgress = row.Find("Progress/Bar")!;
            TextPercent = row.Find("Progress/Percent")!.GetComponent<RichTextBase>()!;
            textFraction = row.Find("Fraction")!.GetComponent<RichTextBase>()!;
            Medal = row.Find("Medals/" + Metal)!;
            Dress();
        }

        public string Name { get; }
        public int Index { get; }
        public int CountGamesNeedForAchievement { get; }
        public SceneObject categoryProgressForm { get; }
        public SceneObject? categoryFormName { get; }
        public RichTextBase textFraction { get; }
        public RichTextBase TextPercent { get; }
        public Transform PercentProgress { get; }
        public Transform Medal { get; }
        public Color color { get; }

        /// <summary>Never 0, because this number is a divisor.</summary>
        public int CountAllGames => Math.Max(1, IconNames.GamesOf(Name).Length);
        /// <summary>
        /// A game won five times counts once here, while the medal's progress uses the category's
        /// win count.
        /// </summary>
        public int CountCompletedUniqueGames =>
            PlayRecord.Games.Where(game => game.Category == Name).DistinctBy(game => game.Name).Count();
        public int CountGamesPlayedForAchievement => GetCountAllGamesPlayed(Name);
        /// <summary>
        /// With a goal of 10, 7 wins give 70 and 12 wins give 100. No wins give 0, even for a goal
        /// of 0.
        /// </summary>
        public float PercentForAchievement => Medals.Percent(CountGamesPlayedForAchievement, CountGamesNeedForAchievement);
        public bool HasMedal => PercentForAchievement >= 100;

        private string Metal => HasMedal ? "GOLD" : "GREY";

        public static int GetCountAllGamesPlayed(string category) => PlayRecord.WinsIn(category);

        public IEnumerator AnimationPercent(float duration)
        {
            TextPercent.Transform.ScaleTo(Vector3.One, duration);
            yield return Tweens.Run(0, PercentForAchievement, duration, percent =>
            {
                PercentProgress.GetComponent<Image>()?.FillAmount = percent / 100;
                // The cast cuts off decimals: 2 of 3 wins show "66%", and "100%" appears only when
                // the goal is reached.
                TextPercent.Text = FormattableString.Invariant($"{(int)percent}%");
            }).For(PercentProgress);
        }

        public IEnumerator AnimationFractionText(float duration)
        {
            var all = CountAllGames;
            var uniqueGames = CountCompletedUniqueGames;
            // The numbers count faster than the bar fills.
            var countingTime = duration / 2;
            // With 4 games, 2 of them won, the text runs 0/0, 1/1, 2/2, 2/3, 2/4. That is one step
            // more than there are games, so counting takes slightly longer than countingTime.
            for (var i = 0; i <= all; i++)
            {
                // Both numbers count up from 0: the different games that were won, and all games.
                textFraction.Text = FormattableString.Invariant($"{Math.Min(i, uniqueGames)}/{i}");
                yield return Wait.RealSeconds(countingTime / all);
            }
        }

        public void AnimationMedal(float duration) => Medal.ScaleTo(Vector3.One, duration);

        private void Dress()
        {
            // The distance is negative, so rows go downwards: index 2 lies at y = -600.
            categoryProgressForm.Transform.LocalPosition = new(0, Index * DistanceBetweenProgressForms, 0);
            Adopt(categoryProgressForm.Transform, categoryFormName, new(-675, 0, -1));
            categoryFormName?.GetComponentInChildren<RoundRectMesh>(includeInactive: true)?.roundRect.gradientColor0 = color;
            // The icon itself is moved into the slot, not a copy.
            Adopt(Medal.Find("Slot")!, CategoryIconsPub.Find(icon => icon.Name == $"{Name}_{Metal}"), new(0, 0, -2));
            textFraction.Text = "0/0";
            textFraction.Color = color;
            // Capped at the goal, so 13 wins of 10 read "10/10".
            var wins = Math.Min(CountGamesPlayedForAchievement, CountGamesNeedForAchievement);
            PercentProgress.Parent!.Find("Wins")?.GetComponent<RichTextBase>()?.Text =
                FormattableString.Invariant($"{wins}/{CountGamesNeedForAchievement}");
            TextPercent.Transform.LocalScale = Vector3.Zero;
            Medal.LocalScale = Vector3.Zero;
            Medal.SceneObject.SetActive(true);
            categoryProgressForm.SetActive(true);
        }

        /// <summary>
        /// A missing child is skipped, so the row still works without a plate or icon. Position and
        /// scale are set after the move because they are relative to the new parent.
        /// </summary>
        internal static void Adopt(Transform parent, SceneObject? child, Vector3 at)
        {
            if (!child) return;
            child.Transform.SetParent(parent, keepWorld: false);
            child.Transform.LocalPosition = at;
            child.Transform.LocalScale = Vector3.One;
        }
    }
}
