using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using static Kelvo.ToolKit.Content.Omnix_fanfares_Data;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Plays the celebration of a won game: things fly across the view, and the child can burst them. At the end, <see cref="eventName"/> is
/// sent.
/// </summary>
public sealed class Omnix_fanfares_controller : Script
{
    public const string PlayEvent = "Fanfare_Play", FinishEvent = "Fanfare_Finish", DoneEvent = "Omnix/FanfaresDone";

    /// <summary>Half the height of the view for which the opening is drawn. The size of a camera is also half a height.</summary>
    private const float OpeningHalfHeight = 768;

    /// <summary>The controllers that have celebrated, until they are destroyed.</summary>
    private static readonly HashSet<Omnix_fanfares_controller> begun = [];

    /// <summary>How the pointer followed the fingers before the first of them began.</summary>
    private static TrackingMode usualMode;
    private static Omnix_fanfares_controller? latest;

    public Omnix_fanfares_Data? fanfaresOptions;

    /// <summary>When on, chance picks the variant. When off, the variants take turns.</summary>
    public bool randomFanfares;

    /// <summary>When on, <see cref="eventName"/> is sent at the end of the celebration. When off, it is sent right at the start.</summary>
    public bool waitEnd = true;

    /// <summary>The parent of the flying things. When it is unset, they are children of this object.</summary>
    public Transform? parent;

    /// <summary>
    /// The machine that gets <see cref="eventName"/>. When no machine is set, a machine on this object gets the event.
    /// </summary>
    public StateMachine? fsm;
    public string? eventName;

    private readonly FlightPaths paths = new();
    private readonly List<SceneObject> launched = [];
    private SceneObject? opening;

    static Omnix_fanfares_controller() => Statics.OnReset(begun.Clear);

    /// <summary>Raised whenever <see cref="eventName"/> is sent.</summary>
    public event Action? Finished;

    /// <summary>The controller that woke last.</summary>
    public static Omnix_fanfares_controller? Instance => latest ? latest : null;

    /// <summary>The number of the variant whose turn it is.</summary>
    [NotCopied] public int NextVariant { get; set; }

    /// <summary>Starts a celebration. A celebration that is still playing stops, and sends no event.</summary>
    public void PlayFanfare()
    {
        Clear();
        if (!parent) parent = Transform;
        if (!fsm) fsm = GetComponent<StateMachine>();
        if (string.IsNullOrEmpty(eventName)) eventName = DoneEvent;
        if (!fanfaresOptions || !SceneObject.ActiveInHierarchy || SceneCamera.GetMainCamera() is not { } camera)
        {
            Finish();
            return;
        }
        var variant = ChooseVariant(fanfaresOptions.fanfareList);
        if (variant != null && FanfareSet.Load(fanfaresOptions, variant) is { Templates.Length: > 0 } set)
        {
            Begin(fanfaresOptions, variant, set, camera);
            return;
        }
        // Neither the options nor the bundle that they name contain anything that can fly.
        EngineConsole.Error("Specify the correct Asset name with name or fill in the resources.", this);
        Finish();
    }

    public void Finish()
    {
        if (fsm) fsm.RaiseEvent(eventName);
        Finished?.Invoke();
    }

    /// <summary>Launches nothing more and sends no event. The things that are already in the air fly on.</summary>
    public void Stop() => StopAllRoutines();

    /// <summary>
    /// Sets the four lines between which the next things of this celebration fly. The next celebration works out its own lines.
    /// </summary>
    public void SetExtremeCamPoints(float lX, float rX, float dY, float uY) => paths.SetLines(lX, rX, dY, uY);

    protected override void OnWake() => latest = this;

    protected override void OnEnable()
    {
        Scenes.Loaded += OnSceneLoaded;
        Screen.Refitted += OnRefitted;
    }

    protected override void OnDisable()
    {
        Scenes.Loaded -= OnSceneLoaded;
        Screen.Refitted -= OnRefitted;
        Stop();
    }

    protected override void OnDestroy()
    {
        // Another controller may have begun to celebrate before this one is destroyed.
        var wasLast = begun.Remove(this) && begun.Count == 0;
        if (wasLast) InputMT.trackingMode = usualMode;
    }

    private void OnSceneLoaded(Scene scene, LoadMode mode) => Clear();

    private void OnRefitted()
    {
        var flying = launched.Where(static thing => thing);
        paths.Refit(flying.Select(static thing => thing.GetComponent<Omnix_fanfares_move>()!));
    }

    private void Clear()
    {
        Stop();
        launched.ForEach(thing => Destroy(thing));
        launched.Clear();
        Destroy(opening);
    }

    private Fanfare? ChooseVariant(List<Fanfare> variants)
    {
        if (variants.Count == 0) return null;
        var next = NextVariant < variants.Count ? NextVariant : 0;
        var index = randomFanfares ? Rng.Range(0, variants.Count) : next;
        // A variant that chance has picked out of turn does not change whose turn is next.
        if (index == next) NextVariant = index + 1;
        return variants[index];
    }

    private void Begin(Omnix_fanfares_Data options, Fanfare variant, FanfareSet set, Camera camera)
    {
        // Until this controller is destroyed, the finger that touched first stays the pointer when more fingers touch the screen.
        if (begun.Count == 0) usualMode = InputMT.trackingMode;
        begun.Add(this);
        InputMT.trackingMode = TrackingMode.First;
        paths.Begin(variant, camera, options.posZ);
        set.PlayWinSounds();
        if (options.opening)
        {
            // The opening stands a little behind the farthest thing that flies.
            var distance = options.posZ + FlightPaths.Depth + 2;
            opening = Clone(options.opening, camera.Transform.Position + new Vector3(0, 0, distance), Quaternion.Identity);
            var scale = camera.Size / OpeningHalfHeight;
            opening.Transform.LocalScale = new(scale, scale, 1);
            opening.Transform.SetParent(parent);
        }
        // The routine keeps the present value of waitEnd. If a game changes waitEnd during the celebration, the event is still sent once.
        StartRoutine(Run(variant, set.Templates, tellsAtEnd: waitEnd));
        if (!waitEnd) Finish();
    }

    private IEnumerator Run(Fanfare variant, GoAndSound[] templates, bool tellsAtEnd)
    {
        // When the parent is destroyed, there is no place for more things.
        for (var i = 0; i < variant.countFanfares && parent; i++)
        {
            Launch(variant, templates[i % templates.Length]);
            yield return Wait.Seconds(variant.time);
        }
        while (launched.Exists(static thing => thing && thing.ActiveInHierarchy)) yield return Wait.Seconds(variant.time);
        // Clear stops this routine too, but the method still runs to its end, because no yield follows.
        Clear();
        if (tellsAtEnd) Finish();
    }

    private void Launch(Fanfare variant, GoAndSound template)
    {
        var (start, target) = paths.Next();
        var thing = Clone(template.fanfareGO!, parent);
        thing.Transform.Position = start;
        thing.Transform.Rotation = Quaternion.Identity;
        // The container of the interface views is scaled to the camera's view. The same scale fits the things to the view.
        var viewScale = AppState.instance.uiContainer?.Transform.LocalScale ?? Vector3.One;
        var size = Rng.Range(1, 1 + variant.scaleRC);
        var mirror = Rng.Value < 0.5f ? -1 : 1;
        thing.Transform.LocalScale = Vector3.Scale(variant.scale, new(viewScale.x * size * mirror, viewScale.y * size, 1));
        thing.SetActive(true);
        launched.Add(thing);
        var seconds = variant.timeMove * Rng.Range(1, 1 + variant.timeMoveRC);
        thing.AddComponent<Omnix_fanfares_move>().Move(target, seconds, template.sound, variant.rotateFanfare);
    }
}
