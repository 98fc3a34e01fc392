using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Raises the current scene's rating after a task. The rating tells how much the child's answers in the scene count.</summary>
public sealed class Omnix_UpRatingScene : InstantAction
{
    protected override void Work() => Omnix_RatingScene.Instance.UpSceneRating(0.1f);
}
