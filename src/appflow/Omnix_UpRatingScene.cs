using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>
/// Raises the current scene's rating by a tenth after a task. The higher the rating of a scene, the more each answer in the scene changes
/// the child's ratings for letters.
/// </summary>
[AlsoNamed("RaiseSceneRating")]
public sealed class Omnix_UpRatingScene : InstantAction
{
    protected override void Work() => Omnix_RatingScene.Instance.UpSceneRating(0.1f);
}
