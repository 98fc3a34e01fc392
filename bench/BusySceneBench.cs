/*
 * Measures whole frames of one crowded scene, without drawing. Prepare builds the scene and then
 * calls Frame 200 times itself, so that measuring begins with everything in motion. Frame changes
 * the captions and bodies that Prepare put into the two lists, and then runs the engine once.
 */
namespace Kelvo.Bench;

/// <summary>
/// 500 particles, 50 captions of which one changes, and 100 bodies that fall in heaps. 60 frames a second leave 16 ms for it and the GPU.
/// </summary>
[MemoryDiagnoser]
public class BusySceneBench
{
    private readonly List<RichText> captions = [];
    private readonly List<Body> bodies = [];
    private int frame;

    [GlobalSetup]
    public void Prepare()
    {
        Statics.ResetAll();
        new SceneObject("Camera").AddComponent<Camera>().Transform.Position = new(0, 0, -1000);
        new SceneObject("Stars").AddComponent<Particles>(p =>
        {
            p.Rate = 250;
            p.Lifetime = 2;
            p.Spread = 180;
            p.Variety = 0.2f;
        });
        for (var i = 0; i < 50; i++)
            captions.Add(new SceneObject("Caption").AddComponent<RichText>(t =>
            {
                t.Text = "Jolly dish";
                t.FontSize = 40;
            }));
        new SceneObject("Ground").AddComponent<BoxCollider2D>(b => b.Size = new(2000, 100)).Transform.Position = new(0, -700);
        for (var i = 0; i < 100; i++)
        {
            var food = new SceneObject($"Food {i}");
            // Columns stand 90 apart and rows 100 apart, so circles of radius 40 start without
            // touching. Body 37 begins at (180, -200).
            food.Transform.Position = new(i % 10 * 90 - 450, i / 10 * 100 - 500);
            food.AddComponent<CircleCollider2D>(c => c.Radius = 40);
            bodies.Add(food.AddComponent<Body>(b => b.GravityScale = 100));
        }
        for (var i = 0; i < 200; i++) Frame();
    }

    [Benchmark(Description = "A frame of the busiest scene")]
    public void Frame()
    {
        frame++;
        // A caption has its turn every 50 frames, and the text alternates between turns: caption 7
        // gets the long text at frame 7 and the short one at frame 57.
        captions[frame % 50].Text = frame % 100 < 50 ? "Carrots and peas" : "Jolly dish";
        // Otherwise the heaps would come to rest.
        if (frame % 60 == 0)
            foreach (var body in bodies) body.Velocity = new(0, 600);
        FrameLoop.Run(draw: false);
    }
}
