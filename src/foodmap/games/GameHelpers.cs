using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Gives each filter a mesh of its own from the pool. The pool's last mesh is only taken when no other is left.</summary>
public sealed class SetUniqueSkin : Script
{
    public List<Mesh> availableMeshes = [];
    public List<MeshFilter> meshFilterForUniqueMesh = [];

    protected override void OnStart()
    {
        foreach (var filter in meshFilterForUniqueMesh)
        {
            var index = Rng.Range(0, availableMeshes.Count - 1);
            filter.SharedMesh = availableMeshes[index];
            availableMeshes.RemoveAt(index);
        }
    }
}

/// <summary>Once it holds a food, scales itself so that the food's box is as wide as the flask.</summary>
public sealed class CalculateFoodSizeInPlace : Script
{
    public SceneObject flask = null!;
    public float modifyScale = 1;

    protected override void OnStart() => StartRoutine(FitFirstChild());

    private IEnumerator FitFirstChild()
    {
        while (Transform.ChildCount == 0) yield return null;
        var food = Transform.GetChild(0).GetComponent<BoxCollider>()!;
        var factor = Math.Abs(flask.GetBounds().Size.x / food.Size.x) * modifyScale;
        // Old scenes are laid out for the depth of the world scale, so it stays.
        Transform.LocalScale = new(factor, factor, Transform.WorldScale.z);
    }
}

/// <summary>Makes as many inactive guests as the pizza level has, taking the templates in turn.</summary>
public sealed class CharacterLoader : Script
{
    public List<SceneObject> aliensTemplates = [];
    public SceneObject? parent;

    public void CreateAliens()
    {
        if (aliensTemplates.Count == 0) return;
        var count = Globals.Get<int>("QV/PICCA/LEVELS/PersCount");
        for (var i = 0; i < count; i++)
            aliensTemplates[i % aliensTemplates.Count].Instantiate().SetParent(parent).SetActive(false);
    }
}

/// <summary>Plays its timeline again a random while after each stop.</summary>
[Needs(typeof(TimelineDirector))]
public sealed class CrabAnimation : Script
{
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
