using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Gives each mesh filter a different random mesh. The last mesh of the list is only taken when it is the only one left.</summary>
public sealed class SetUniqueSkin : Script
{
    public List<Mesh> availableMeshes = [];
    public List<MeshFilter> meshFilterForUniqueMesh = [];

    protected override void OnStart()
    {
        // A copy of this object chooses again, from the whole list.
        List<Mesh> pool = [.. availableMeshes];
        foreach (var filter in meshFilterForUniqueMesh)
        {
            var index = Rng.Range(0, pool.Count - 1);
            filter.SharedMesh = pool[index];
            pool.RemoveAt(index);
        }
    }
}

/// <summary>Waits until a food is put into this object, and then scales this object so that the food is as wide as the flask.</summary>
public sealed class CalculateFoodSizeInPlace : Script
{
    public SceneObject flask = null!;
    public float modifyScale = 1;

    protected override void OnUpdate()
    {
        if (Transform.ChildCount == 0) return;
        Enabled = false;
        var food = Transform.GetChild(0).GetComponent<BoxCollider>()!;
        var factor = Math.Abs(flask.GetBounds().Size.x / food.Size.x) * modifyScale;
        // The world z scale becomes the local z scale on purpose.
        Transform.LocalScale = new(factor, factor, Transform.WorldScale.z);
    }
}

/// <summary>The timeline begins by itself. Whenever it has stopped, this script plays it again after a random pause.</summary>
[Needs(typeof(TimelineDirector))]
public sealed class CrabAnimation : Script
{
    /// <summary>The name by which <see cref="PlayAnimation"/> can be called as a message.</summary>
    public const string PlayAnimationMethod = nameof(PlayAnimation);

    public float minWait, maxWait;

    private TimelineDirector Director => GetComponent<TimelineDirector>()!;

    public void PlayAnimation() => Director.Play();

    protected override void OnEnable() => Director.Stopped += PlayLater;

    protected override void OnDisable()
    {
        Director.Stopped -= PlayLater;
        CancelCalls();
    }

    private void PlayLater(TimelineDirector director) => CallLater(PlayAnimation, Rng.Range(minWait, maxWait));
}
