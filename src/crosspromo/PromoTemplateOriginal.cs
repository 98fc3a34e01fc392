using Kelvo.Engine;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// Has a downloaded template as its child, and makes copies of the template. At the start, a subclass may scale what is inside the
/// template's root. Then the template is hidden.
/// </summary>
public abstract class PromoTemplateOriginal : Script
{
    private readonly List<SceneObject> copies = [];
    private PromoAnimationBehaviour animationController = null!;
    private SceneObject? templateRealRoot;

    public SceneObject TemplateRealRoot => templateRealRoot ??= FindRealRoot();
    public bool IsReady { get; private set; }
    public bool IsActive => HasCopies;

    protected bool HasCopies => copies.Exists(static copy => !copy.IsMarked);
    protected abstract bool IsIcon { get; }
    protected abstract int BundleRevision { get; }
    protected abstract PromoAnimationSettings AnimationSettings { get; }
    protected abstract bool EnableMultipleCopies { get; }

    /// <summary>
    /// Copies the template. The template is hidden, and so is the new copy. When only one copy is allowed and exists already, that copy is
    /// returned.
    /// </summary>
    public SceneObject RequestTemplateCopy()
    {
        copies.RemoveAll(static copy => copy.IsMarked);
        if (!EnableMultipleCopies && copies.Count > 0) return copies[0];
        var made = Clone(TemplateRealRoot);
        CrossUtils.SetParent(made.Transform, parent: null, TemplateRealRoot.Transform.Position, Vector3.One);
        copies.Add(made);
        return made;
    }

    public void DestroyCopy(SceneObject? copy)
    {
        if (copy != null) copies.Remove(copy);
        Destroy(copy);
    }

    public void DestroyAllCopies()
    {
        foreach (var copy in copies) Destroy(copy);
        copies.Clear();
    }

    /// <summary>Forgets the copies without destroying them.</summary>
    public void ReleaseCopies() => copies.Clear();

    protected virtual void ChangeHierarchy() { }
    protected virtual void ScaleTemplateAtStart() { }
    protected virtual void AddTouchComponents() { }

    protected override void OnStart()
    {
        ChangeHierarchy();
        animationController = TemplateRealRoot.AddComponent<PromoAnimationBehaviour>();
        animationController.Init(BundleRevision, IsIcon, AnimationSettings);
        // The template is scaled in its idle pose, because parts may be small or far away at the first frame of the intro.
        animationController.ResetToIdleAsync(WhenIdle);
    }

    private void WhenIdle()
    {
        ScaleTemplateAtStart();
        animationController.ResetToFirstFrameAsync(WhenAtFirstFrame);
    }

    private void WhenAtFirstFrame()
    {
        TemplateRealRoot.SetActive(false);
        AddTouchComponents();
        IsReady = true;
    }

    private SceneObject FindRealRoot()
    {
        if (Transform.ChildCount > 0) return Transform.GetChild(0).SceneObject;
        EngineConsole.Error($"(PromoTemplateOriginal) This object should have template as a child: {Name}. "
            + $"Using this object instead of its child (just to avoid exceptions). At {Time.Seconds}");
        return SceneObject;
    }
}
