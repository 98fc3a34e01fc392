using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>
/// Starts loading the promo icons and sends an event when the first icon is loaded. If no icon is loaded in time, the action finishes
/// without the event.
/// </summary>
public sealed class Omnix_CrossLoader : MachineAction
{
    private const float PatienceSeconds = 30;

    public Var<int> crossCount = 4;
    public string? crossLoaded;

    private CrossManager? manager;
    private double deadline;

    public override void Enter()
    {
        manager = CrossPromoHelper.Manager;
        deadline = Time.Unscaled + PatienceSeconds;
        manager?.SetNumberOfPromosForLanguage(GameLanguage.Current, crossCount.Value);
        manager?.LoadPromoForCurrentLanguage();
        if (!CrossPromoHelper.HasCatalogue || string.IsNullOrEmpty(crossLoaded)) Finish();
        else Update();
    }

    public override void Update()
    {
        var loaded = manager?.CountIconsForCurrentLanguage() > 0;
        if (loaded) Send(crossLoaded);
        if (loaded || Time.Unscaled >= deadline) Finish();
    }
}

public sealed class Omnix_CrossGetIcoCount : MachineAction
{
    public Var<int> icoCount = new();
    public Var<bool> evriFrame = false;

    public override void Enter() => Update();

    public override void Update()
    {
        icoCount.Value = CrossPromoHelper.Manager?.CountIconsForCurrentLanguage() ?? 0;
        if (!evriFrame.Value) Finish();
    }
}

/// <summary>Puts a copy of a promo icon into a container.</summary>
public sealed class Omnix_CrossIcoLoader : InstantAction
{
    public OwnerVar icoContainer = new();
    public Var<int> icoIndex = 0;
    public Var<Vector3> icoLocalPosition = new(), icoLocalRotation = new(), icoLocalScale = new();

    /// <summary>The copy that the action has placed. The action sets this field itself.</summary>
    public SceneObject? tmpGo;

    protected override void Work()
    {
        if (CrossPromoHelper.Manager is not { } manager || icoIndex.Value >= manager.CountIconsForCurrentLanguage()) return;
        if (icoContainer.Value is not { } container || manager.GetIconCopyByIndex(icoIndex.Value) is not { } copy) return;
        // The reported position counts from 1.
        copy.PositionForAnalytics = icoIndex.Value + 1;
        tmpGo = copy.SceneObject;
        var place = copy.Transform;
        // The icon belongs to the container's picture, so it also has the container's scale and turn.
        place.SetParent(container.Transform, keepWorld: false);
        // If the graph sets no position, the icon lies a little in front of the container.
        place.LocalPosition = icoLocalPosition.Or(new(0, 0, -25));
        if (icoLocalRotation.Bound) place.LocalRotation = Quaternion.Euler(icoLocalRotation.Value);
        if (icoLocalScale.Bound) place.LocalScale = icoLocalScale.Value;
    }
}

/// <summary>
/// Plays a promo icon's background clip. With a <see cref="finishEvent"/>, the action waits until the clip ends. When there is no icon, or
/// when the icon is playing already, the action finishes at once and without the event.
/// </summary>
public sealed class Omnix_CrossPlayAnimation : MachineAction
{
    public OwnerVar sceneObject = new();
    public string? finishEvent;

    /// <summary>The icon whose clip this visit of the state waits for.</summary>
    private PromoAnimationBehaviour? awaited;

    public override void Enter()
    {
        var icon = sceneObject.Get<PromoAnimationBehaviour>();
        if (icon == null || icon.IsPlaying)
        {
            Finish();
            return;
        }
        // Without an event, the action finishes now, and the clip plays by itself.
        if (string.IsNullOrEmpty(finishEvent)) Finish();
        else awaited = icon;
        icon.PlayBackgroundClipAsync(() => Ended(icon));
    }

    public override void Exit() => awaited = null;

    private void Ended(PromoAnimationBehaviour icon)
    {
        // The clip of an earlier visit may end while the state already waits for another icon.
        if (icon != awaited) return;
        awaited = null;
        Send(finishEvent);
        Finish();
    }
}

/// <summary>
/// Branches on whether any promo icon is animated. With <see cref="vaitForEnd"/>, the action runs until one of its events leads the graph
/// to another state.
/// </summary>
public sealed class Omnix_CrossIsPlayingAnimation : MachineAction
{
    public string? isPlaying, isNotPlaying;
    public bool vaitForEnd;

    private string? Answer => PromoAnimationBehaviour.IsAnyIconAnimationPlaying ? isPlaying : isNotPlaying;

    public override void Enter()
    {
        var hasEvent = !string.IsNullOrEmpty(isPlaying) || !string.IsNullOrEmpty(isNotPlaying);
        // Without a catalogue no icon will ever be animated, so there is nothing to wait for.
        var waits = vaitForEnd && hasEvent && CrossPromoHelper.HasCatalogue;
        if (!string.IsNullOrEmpty(Answer)) Send(Answer);
        else if (!waits) Finish();
    }

    public override void Update()
    {
        if (vaitForEnd) Send(Answer);
    }
}

/// <summary>Starts loading four promo icons for the current language.</summary>
public sealed class ZJ_RunnCrossPromo : InstantAction
{
    protected override void Work()
    {
        // The number for "none" applies to every language that has no number of its own.
        CrossPromoHelper.Manager?.SetNumberOfPromosForLanguage(VornAppUILang.none, 4);
        Log.Info("Loader: " + Owner.Name);
        CrossPromoHelper.Manager?.LoadPromoForCurrentLanguage();
    }
}

/// <summary>Removes the promo icons and loads new ones for the current language.</summary>
public sealed class ZJ_DestroyCrossPromoIcon : InstantAction
{
    protected override void Work() => CrossPromoHelper.RestartIcons();
}
