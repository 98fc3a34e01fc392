using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Shoots a copy of a projectile from below the screen. The action writes the pointer's position into the variable "toPos" of the copy's
/// machine, and the machine then moves the copy there.
/// </summary>
public sealed class Halloween_BulletControl : InstantAction
{
    private const float Depth = 200, StartY = -1000;

    public Var<SceneObject?> bullet = new();

    protected override void Work()
    {
        if (bullet.Value is not { } template || Camera.Main is not { } camera) return;
        var toPos = camera.ScreenToWorld(InputMT.mousePosition) with { z = Depth };

        // The projectile starts below the screen and to the right of its target, so it flies at a slant.
        var center = camera.Transform.Position.y;
        var lowestInView = center - camera.HalfView().y;
        var startY = lowestInView >= StartY ? StartY : center + StartY;
        var start = new Vector3(toPos.x + 400, startY, Depth);
        var shot = EngineObject.Clone(template, start, Quaternion.Identity);
        shot.Transform.SetParent(camera.Transform);
        shot.Name = template.Name;
        StateMachine.On(shot)?.Find("toPos")?.Boxed = toPos;
        shot.SetActive(true);
        PlayingSounds.Play("Slide");
    }
}

/// <summary>
/// Switches a figure between the ghost's shader and the normal shader. The switch concerns the head, the head's children with "GOLOVA" in
/// their names, and the hair's children with "HAIR" in their names.
/// </summary>
public sealed class Halloween_MakeGhost : InstantAction
{
    public Var<SceneObject?> sceneObject = new();
    public bool makeNormal;

    protected override void Work()
    {
        var body = sceneObject.Value?.Transform.Children.FirstOrDefault();
        var head = body?.Children.ElementAtOrDefault(0);
        var hair = body?.Children.ElementAtOrDefault(1);
        Transform?[] parts = [head, .. Named(head, "GOLOVA"), .. Named(hair, "HAIR")];
        foreach (var part in parts)
        {
            if (Looks.MeshOf(part?.SceneObject) is not { } renderer || renderer.KeepsItsShader()) continue;
            if (makeNormal) MakeNormal(renderer);
            else MakeGhost(renderer);
        }
    }

    /// <summary>The normal shader of a figure adds a colour to the picture, and black adds nothing.</summary>
    private static void MakeNormal(Renderer renderer)
    {
        renderer.SetShader(Shaders.AddedColor);
        renderer.Tint(Color.Black);
    }

    /// <summary>A ghost has the plain picture shader, and may be pale or coloured.</summary>
    private static void MakeGhost(Renderer renderer)
    {
        var material = renderer.Material!;
        // With the picture shader, the black of a normal figure would make the ghost black.
        if (material.Shader == Shaders.AddedColor) material.Color = Color.White.WithAlpha(material.Color.a);
        renderer.SetShader(Shaders.Picture);
    }

    private static IEnumerable<Transform?> Named(Transform? parent, string word) =>
        parent?.Children.Where(child => child.Name.Contains(word, StringComparison.Ordinal)) ?? [];
}

/// <summary>Stores a random point near the machine's object that lies well inside the view.</summary>
public sealed class Halloween_RandPos : InstantAction
{
    private const float TopMargin = 450;

    public Var<Vector3> resPos = new();
    public Var<float> distance = new();

    protected override void Work()
    {
        if (SceneCamera.GetMainCamera() is not { } camera) return;
        var at = Owner.Transform.Position;
        var center = camera.Transform.Position;
        var half = camera.HalfView();
        var isWideScreen = camera.Aspect >= 1.9f;
        var margin = isWideScreen ? 300 : 100;
        var x = Near(at.x, center.x - half.x + margin, center.x + half.x - margin);
        var y = Near(at.y, center.y - half.y + margin, center.y + half.y - TopMargin);
        resPos.Value = new(x, y, at.z);
    }

    // In a very small view, the lower bound is larger than the upper bound. The point then lies in the middle between the bounds.
    private float Near(float place, float low, float high) =>
        low > high ? (low + high) / 2 : Math.Clamp(place + Rng.Range(-distance.Value, distance.Value), low, high);
}

/// <summary>Stores a random point above the view, from which something can fall.</summary>
public sealed class Halloween_fanfaraPos : InstantAction
{
    public Var<Vector3> startPosition = new();

    protected override void Work()
    {
        if (Camera.Main is not { } camera) return;
        var center = camera.Transform.Position;
        var half = camera.HalfView();
        var depth = Owner.Transform.Parent?.Position.z ?? 0;
        var x = center.x + Rng.Range(-half.x, half.x);
        var upperEdge = center.y + half.y;
        // The farther the edge is from the origin, the farther the point lies above the view.
        var y = upperEdge + 0.2f * MathF.Abs(upperEdge);
        startPosition.Value = new(x, y, Rng.Range(depth - 30, depth));
    }
}

/// <summary>
/// Stores one of the nine slots of the dance floor, which has three rows of three slots. The global "Ebbot_Halloween_Index" holds the
/// number of the slot, 1 to 9. In spite of its name, the action moves no object.
/// </summary>
public sealed class Halloween_Reparent : InstantAction
{
    public Var<SceneObject?> parent = new();

    protected override void Work()
    {
        var index = Globals.Get<int>("Ebbot_Halloween_Index") - 1;
        if (index is < 0 or >= 9) return;
        var floor = Globals.Get<SceneObject?>("Ebbot_Halloween_TanecGO");
        var row = floor?.Transform.Children.ElementAtOrDefault(index / 3);
        // The slots of a row are the children of its first child.
        var holder = row?.Children.FirstOrDefault();
        if (holder?.Children.ElementAtOrDefault(index % 3) is { } slot) parent.Value = slot.SceneObject;
    }
}
