using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>
/// Raises the current scene's rating by a tenth after a task. The higher the rating of a scene, the more an answer there changes what the
/// app believes the child to know about a letter.
/// </summary>
public sealed class Omnix_UpRatingScene : InstantAction
{
    protected override void Work() => Omnix_RatingScene.Instance.UpSceneRating(0.1f);
}
