namespace Kelvo.Engine;

/// <summary>Tells what the coordinates mean that are given to <see cref="Graphics"/>.</summary>
public readonly record struct DrawSpace
{
    private enum Kind { Camera, Pixels, Frame }

    /// <summary>Everything with a z from minus this depth to this depth is drawn.</summary>
    private const float Depth = 10000;

    private readonly Kind kind;
    private readonly float left, right, bottom, top;

    private DrawSpace(Kind kind, float left = 0, float right = 1, float bottom = 0, float top = 1)
    {
        this.kind = kind;
        this.left = left;
        this.right = right;
        this.bottom = bottom;
        this.top = top;
    }

    /// <summary>
    /// The coordinates are places in the world, seen by the camera that is drawing or else by the main camera. Without any camera
    /// they are pixels. A call that names no space means this one.
    /// </summary>
    public static DrawSpace Camera => default;

    /// <summary>The coordinates are pixels of the target from its bottom left.</summary>
    public static DrawSpace Pixels => new(Kind.Pixels);

    /// <summary>The coordinates run from 0 to 1 across the target.</summary>
    public static DrawSpace Unit => Frame(left: 0, right: 1, bottom: 0, top: 1);

    public static DrawSpace Frame(float left, float right, float bottom, float top) => new(Kind.Frame, left, right, bottom, top);

    internal Matrix4 ViewProjection(int width, int height) => kind switch
    {
        Kind.Frame => Matrix4.Ortho(left, right, bottom, top, -Depth, Depth),
        Kind.Camera when DrawingCamera is { } camera => camera.Projection * camera.WorldToCamera,
        _ => Matrix4.Ortho(0, width, 0, height, -Depth, Depth),
    };

    // In this struct, Camera.Current would mean a member of the property Camera above. With the namespace in front, Camera is the class.
    private static Camera? DrawingCamera => Engine.Camera.Current ?? Engine.Camera.Main;
}

/// <summary>A corner of a quad or an end of a line that <see cref="Graphics"/> draws.</summary>
public readonly record struct DrawCorner(Vector3 Position, Vector2 Uv, Color Color)
{
    public DrawCorner(Vector3 position, Color color) : this(position, default, color) { }
}
