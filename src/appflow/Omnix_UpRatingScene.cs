using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>
/// Raises the current scene's rating by a tenth after a task. The rating, from 0 to 1, tells how much the child's answers count.
/// </summary>
public sealed class Omnix_UpRatingScene : InstantAction
{
    protected override void Work() => Omnix_RatingScene.Instance.UpSceneRating(0.1f);
}
