using System.Collections;
using System.Globalization;
using Kelvo.Engine;
using Kelvo.ToolKit.Scenarios;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// An animation that consists of two scripts. The script "reset" shows the first frame, and the script "play" plays the animation. Each
/// run uses a new copy of the script. The copy hides itself at its end.
/// </summary>
public sealed class PromoAnimationScenario : IPromoAnimationItem
{
    private readonly SceneObject? resetScenarioObj, playScenarioObj;
    private readonly List<AnimationData> animationsToReset = [];
    private readonly Animation[] allAnimations = [];
    private SceneObject? activeScenario;

    public PromoAnimationScenario(SceneObject? root, SceneObject? reset, SceneObject? play)
    {
        if (!root || !reset || !play) return;
        reset.SetActive(false);
        play.SetActive(false);
        if (!play.GetComponent<ScenarioPlayer>() || reset.GetComponent<ScenarioPlayer>() is not { } player) return;
        resetScenarioObj = reset;
        playScenarioObj = play;
        animationsToReset = GetAnimationsFromResetScenario(player);
        allAnimations = root.GetComponentsInChildren<Animation>(includeInactive: true);
    }

    public readonly record struct AnimationData(Animation Animation, string ClipName);

    public bool isPlaying { get; private set; }
    public bool disabled => !resetScenarioObj || !playScenarioObj;

    /// <summary>Finds the clips in the lines "*anim CLIP object".</summary>
    public static List<AnimationData> GetAnimationsFromResetScenario(ScenarioPlayer player)
    {
        List<AnimationData> found = [];
        foreach (var line in player.source_code.lines)
        {
            var words = line.Split([' ', '\r', '\n', '\t'], StringSplitOptions.RemoveEmptyEntries);
            if (words is not ["*anim", var clip, _, ..]) continue;
            var thing = ParseSceneObjectFromLine(line, player.source_code.objects);
            if (thing?.GetComponent<Animation>() is { } animation) found.Add(new(animation, clip));
        }
        return found;
    }

    public static SceneObject? ParseSceneObjectFromLine(string line, EngineObject?[] objects)
    {
        foreach (var element in TextWithFields.ParseElements(line))
        {
            if (!TextWithFields.IsTag(element, TextWithFields.TAG_OBJECT)) continue;
            if (!int.TryParse(TextWithFields.GetMetaData(element), CultureInfo.InvariantCulture, out var index)) continue;
            if (index >= 0 && index < objects.Length) return objects[index] as SceneObject;
        }
        return null;
    }

    public void SetFirstFrame()
    {
        if (disabled) return;
        StopActiveScenario();
        // The script shows these first frames too, but a little later.
        foreach (var (animation, clip) in animationsToReset) new PromoAnimationClip(animation, clip).SetFirstFrame();
        Run(resetScenarioObj);
    }

    public void StopActiveScenario()
    {
        if (!activeScenario) return;
        DestroyActiveScenario();
        foreach (var animation in allAnimations)
            if (animation) animation.Stop();
    }

    public void Stop()
    {
        isPlaying = false;
        StopActiveScenario();
    }

    public void OnDestroy()
    {
        isPlaying = false;
        DestroyActiveScenario();
    }

    public IEnumerator SetFirstFrameAsync()
    {
        if (disabled) yield break;
        SetFirstFrame();
        yield return UntilEnded();
        // The caller goes on only after a frame has been drawn in this pose.
        yield return Wait.FrameEnd;
    }

    public IEnumerator PlayAsync()
    {
        if (disabled) yield break;
        isPlaying = true;
        Run(playScenarioObj);
        yield return UntilEnded();
        isPlaying = false;
    }

    private IEnumerator UntilEnded()
    {
        yield return IPromoAnimationItem.While(() => activeScenario && activeScenario.ActiveSelf);
        DestroyActiveScenario();
    }

    private void DestroyActiveScenario()
    {
        // The object is only destroyed at the end of the frame, but its script must stop now.
        if (activeScenario) activeScenario.SetActive(false);
        EngineObject.Destroy(activeScenario);
        activeScenario = null;
    }

    private void Run(SceneObject? script)
    {
        DestroyActiveScenario();
        if (!script || Game.SceneUnloading || Game.Quitting) return;
        // Clone puts the copy into the open scene. The promo that is animated may outlive this scene, so the copy has to outlive it too.
        activeScenario = EngineObject.Clone(script);
        Scenes.Keep(activeScenario);
        activeScenario.SetActive(true);
    }
}
