using System.Runtime.InteropServices;
using Kelvo.Engine;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>A box in the world whose edges run along the axes. It consists of a rectangle and a range in z.</summary>
public abstract class PromoBounds
{
    private Camera? renderCamera;

    public Rect rect { get; protected set; }
    public float zMin { get; set; }
    public float zMax { get; set; }

    /// <summary>True when the box no longer counts, because its object or camera is gone or hidden.</summary>
    protected virtual bool StopProcessing => false;

    /// <summary>Measures the box again if its object or camera has changed. Returns whether the box was measured.</summary>
    public abstract bool Refresh(bool forceRefresh);

    public void SetRenderCamera(Camera? camera) => renderCamera = camera;

    /// <summary>Draws the outline for this frame only.</summary>
    public void DrawBoundingBox(Color color)
    {
        renderCamera ??= Camera.Main;
        if (StopProcessing || !renderCamera) return;
        // In each round, the loop adds one edge of the lower face, one edge of the upper face, and one upright edge between the faces.
        var edges = new Vector3[12, 2];
        for (var i = 0; i < 4; i++)
        {
            edges[i, 0] = Corner(i, rect.YMin);
            edges[i, 1] = Corner(i + 1, rect.YMin);
            edges[i + 4, 0] = Corner(i, rect.YMax);
            edges[i + 4, 1] = Corner(i + 1, rect.YMax);
            edges[i + 8, 0] = Corner(i, rect.YMin);
            edges[i + 8, 1] = Corner(i, rect.YMax);
        }
        renderCamera!.SceneObject.GetOrAddComponent<DrawPromoBounds>().SetParameters(edges, color);

        // The corners 0 to 3 go once around a face, and corner 4 is corner 0 again.
        Vector3 Corner(int i, float y)
        {
            var x = i % 4 is 0 or 3 ? rect.XMax : rect.XMin;
            var z = i % 4 is 0 or 1 ? zMax : zMin;
            return new(x, y, z);
        }
    }

    protected bool Intersects(PromoBounds other, out float area)
    {
        var a = rect;
        var b = other.rect;
        var width = MathF.Min(a.XMax, b.XMax) - MathF.Max(a.XMin, b.XMin);
        var height = MathF.Min(a.YMax, b.YMax) - MathF.Max(a.YMin, b.YMin);
        area = MathF.Max(0, width) * MathF.Max(0, height);
        return a.Overlaps(b);
    }
}

/// <summary>A component of a camera. Draws the outlines that were added in this frame.</summary>
public sealed class DrawPromoBounds : Script
{
    private readonly List<DrawCorner> ends = [];
    private Material? lineMaterial;

    /// <summary>Each row is one line, from column 0 to column 1.</summary>
    public void SetParameters(Vector3[,]? outline, Color color)
    {
        if (outline == null) return;
        for (var line = 0; line < outline.GetLength(0); line++)
        {
            ends.Add(new(outline[line, 0], default, color));
            ends.Add(new(outline[line, 1], default, color));
        }
    }

    protected override void OnWake() => lineMaterial = Assets.Load<Material>("UI/CPShaders/cp_preload_M_P_AB");

    // Outlines are added in OnLateUpdate, which comes after every OnUpdate.
    protected override void OnUpdate() => ends.Clear();

    protected override void OnAfterRender(Camera camera)
    {
        if (lineMaterial) Engine.Graphics.DrawLines(CollectionsMarshal.AsSpan(ends), lineMaterial);
    }
}
