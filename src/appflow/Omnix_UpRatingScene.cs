using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>After a task in a letter game: the child's answers in this scene count a little more from now on.</summary>
public sealed class Omnix_UpRatingScene : InstantAction
{
    protected override void Work() => Omnix_RatingScene.Instance.UpSceneRating(0.1f);
}
