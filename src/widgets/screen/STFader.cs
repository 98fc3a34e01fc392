using System.Collections;
using System.Runtime.CompilerServices;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Covers the main camera's view with a colour, or uncovers the view, and then calls back. A change of the scene does not interrupt a fade.
/// </summary>
public sealed class STFader : PersistentService<STFader>
{
    private const int OverEverything = 5000;

    /// <summary>Half the side length of the square that covers the view.</summary>
    private const float HalfSize = 6000;

    private static SceneObject? fadeObject;
    private static Material? material;

    static STFader() => Statics.OnReset(() =>
    {
        fadeObject = null;
        material = null;
    });

    /// <summary>
    /// The object that covers the view. It is destroyed together with its scene, and a new one is made when the next scene needs it.
    /// </summary>
    public static SceneObject FadeObject
    {
        get
        {
            CheckOverlay();
            return fadeObject!;
        }
    }

    public static Material Material
    {
        get
        {
            CheckOverlay();
            return material!;
        }
    }

    /// <summary>
    /// Covers the view. The colour stays until the scene is unloaded. The last three parameters are not used, but tell in a debugger who
    /// has called.
    /// </summary>
    public static void FadeOut(
        float time, Color color, Action? callback,
        [CallerFilePath] string? file = null, [CallerMemberName] string? memberName = null, [CallerLineNumber] int lineNumber = 0) =>
        Instance.StartRoutine(Fade(time, color, increase: true, callback));

    /// <summary>Uncovers the view: starts with the full colour, which then fades away.</summary>
    public static void FadeIn(
        float time, Color color, Action? callback,
        [CallerFilePath] string? file = null, [CallerMemberName] string? memberName = null, [CallerLineNumber] int lineNumber = 0) =>
        Instance.StartRoutine(Fade(time, color, increase: false, callback));

    /// <summary>Uncovers the view of the present scene. After that, the next scene is loaded without a fade.</summary>
    public static void FadeInAndLoadLevel(float time, Color color, string sceneName) => FadeIn(time, color, () => Scenes.Load(sceneName));

    private static IEnumerator Fade(float time, Color color, bool increase, Action? callback)
    {
        var start = Time.Now;
        var from = increase ? 0 : color.a;
        var to = increase ? color.a : 0;
        while (true)
        {
            var past = (float)(Time.Now - start);
            FadeObject.Transform.Position = InFrontOfCamera;
            Material.Color = color.WithAlpha(Mathf.Lerp(from, to, Mathf.Progress(past, time)));
            if (past > time) break;
            yield return Wait.FrameEnd;
        }
        callback?.Invoke();
    }

    private static Vector3 InFrontOfCamera => (Camera.Main ? Camera.Main.Transform.Position : default) + Vector3.Forward;

    private static void CheckOverlay()
    {
        if (fadeObject && material) return;
        // Other code may have destroyed only the material. Then the object without a material is replaced too.
        if (fadeObject) Destroy(fadeObject);
        material = new Material("SVG/Color") { Color = default, Queue = OverEverything };
        fadeObject = new SceneObject("FadeObject");
        fadeObject.AddComponent<MeshFilter>().SharedMesh = Cover();
        fadeObject.AddComponent<MeshRenderer>().SharedMaterial = material;
        fadeObject.Transform.Position = InFrontOfCamera;
    }

    private static Mesh Cover()
    {
        var mesh = new Mesh();
        mesh.SetVertices((ReadOnlySpan<Vector3>)[new(-HalfSize, -HalfSize), new(-HalfSize, HalfSize), new(HalfSize, HalfSize),
            new(HalfSize, -HalfSize)]);
        mesh.SetTriangles((ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3]);
        return mesh;
    }
}
