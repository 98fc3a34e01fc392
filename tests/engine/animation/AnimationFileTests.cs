/*
 * Loads an object from YAML files and checks that its clip, animator and timeline work. The test
 * writes the files first, since Food names the others, then clones Food and steps through the one
 * second that both the clip and the timeline last. Lead notes its calls in a static list, because
 * the timeline makes the Lead objects and the test holds none of them.
 */
namespace Kelvo.Engine.Tests;

public sealed class AnimationFileTests : HeadlessTest
{
    public sealed class LeadTrack : TimelineTrack<LeadItem>;

    public sealed class LeadItem : TimelineItem
    {
        public ExposedReference<SceneObject> Goal = new();
        public override TimelineBehaviour Create(TimelineDirector director) => new Lead(Goal.Resolve(director));
    }

    private sealed class Lead(SceneObject? goal) : TimelineBehaviour
    {
        public static List<string> Log = [];
        public override void Play() => Log.Add($"play {goal?.Name}");
        public override void Frame(EngineObject? bound, float time)
        {
            // A run of frames is logged once, so the text does not depend on their number. Play
            // has to come first, as Log[^1] needs an entry.
            if (Log[^1] != "frame") Log.Add("frame");
        }
        public override void Pause() => Log.Add("pause");
        public override void GraphStop() => Log.Add("stop");
        public override void Destroy() => Log.Add("destroy");
    }

    [Fact]
    public void Clips_animators_and_timelines_load_from_files()
    {
        Author("resources/Animation/JUMP.clip.yaml", """
            length: 1
            wrap: loop
            tracks:
              Child at.y: [[0, 0], [0.5, 10], [1, 0]]
              self Listener.alpha: [[0, 0, 1, 1], [1, 1, 1, 1]]
            events: [{ at: 0.5, call: Say, text: hop }]
            """);
        Author("resources/Idle.animator.yaml", "start: A\nstates: { A: { clip: Animation/JUMP, on: { Go: B } }, B: { speed: 2 } }");
        // The second item would last until 9.8 but ends with the timeline at 1. Its goal does not
        // exist, so Resolve gives null and the log reads "play " without a name.
        Author("resources/intro.timeline.yaml",
            "length: 1\ntracks: [{ kind: Lead, target: Child, items: [{ at: 0.2, length: 0.2, goal: Child }, { at: 0.8, length: 9, goal: "
                + "Nobody }] }]");
        Author("resources/Food.yaml", """
            with:
              Listener:
              Animation: { clips: [Animation/JUMP], clip: Animation/JUMP }
              Animator: { plan: Idle, enabled: false }
              TimelineDirector: { timeline: intro, wrap: none }
            children: [{ name: Child }]
            """);
        Lead.Log.Clear();
        var food = EngineObject.Clone(Assets.Load<SceneObject>("Food")!);
        var listener = food.GetComponent<ClipTests.Listener>()!;
        Host.StepSeconds(0.5f);
        Assert.Empty(Host.Console);
        Assert.Equal(10, food.Transform.GetChild(0).LocalPosition.y, 0.05f);
        Assert.Equal((0.5f, "hop"), (MathF.Round(listener.Alpha, 2), listener.Heard.Single()));
        Assert.Equal("A", food.GetComponent<Animator>()!.Current.Name);
        Host.StepSeconds(0.5f);
        Assert.Equal("play Child, frame, pause, play , frame, pause, stop, stop, destroy, destroy", string.Join(", ", Lead.Log));
    }
}
