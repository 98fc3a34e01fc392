using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>The spotlight: it sits on a dark sprite that shows only outside masks, and cuts holes of light into it.</summary>
public sealed class MaskCreator : Script
{
    private const float WideOpen = 8000, OpeningFactor = 100;

    /// <summary>Round holes alone, or each joined to the next by a band.</summary>
    public enum Mode { circl, capsul }

    /// <summary>The shapes of a hole and of a band, in any size.</summary>
    public Texture? circl, square;

    /// <summary>A hole's diameter in world units.</summary>
    public float range = 100;
    public Curve? curve;

    /// <summary>The seconds in which the holes close in, and open again.</summary>
    public float timeMove = 1;
    public Vector2[] positions = [];
    public Mode mode;

    /// <summary>Has no effect: the sprite's own colour counts.</summary>
    public Color colorFade;
    public SpriteRenderer? sr;

    /// <summary>From <see cref="Create"/> until <see cref="Done"/>.</summary>
    public bool trigger;

    /// <summary>Darkens the scene; the holes begin larger than the screen and close in on the positions.</summary>
    public void Create()
    {
        trigger = true;
        CancelCalls();
        foreach (var hole in Transform.Children.ToArray()) DestroyNow(hole.SceneObject);
        CreateMask();
        sr = GetComponent<SpriteRenderer>();
        sr?.Enabled = true;
    }

    public void CreateMask()
    {
        for (var i = 0; i < positions.Length; i++)
            Cut($"{i}", circl, positions[i], angle: 0, fromSize: Vector2.One * WideOpen, toSize: Vector2.One * range);
        if (mode != Mode.capsul) return;
        for (var i = 0; i + 1 < positions.Length; i++)
        {
            var way = positions[i + 1] - positions[i];
            var angle = Vector2.Heading(way);
            var length = way.Magnitude;
            Cut($"{i}{mode}", square, positions[i] + way / 2, angle, fromSize: new(length, WideOpen), toSize: new(length, range));
        }
    }

    /// <summary>
    /// Opens the holes wide, then takes the dark away. A band keeps its length, so that its corners stay within the round holes.
    /// </summary>
    public void Done()
    {
        if (!trigger) return;
        trigger = false;
        foreach (var hole in Transform.Children)
        {
            Tweens.Stop(hole);
            var opened = hole.LocalScale * OpeningFactor;
            if (IsBand(hole)) opened.x = hole.LocalScale.x;
            hole.ScaleTo(opened, timeMove).With(Ease.InQuart);
        }
        CallLater(SetActiveFalse, timeMove);
    }

    public void SetActiveFalse()
    {
        if (!trigger && sr) sr.Enabled = false;
    }

    /// <summary>Moves the dark before the main camera, at a depth.</summary>
    public void CoverCamera(float z) => Transform.Position = (Camera.Main?.Transform ?? Transform).Position with { z = z };

    private static bool IsBand(Transform hole) => hole.Name.EndsWith(nameof(Mode.capsul));

    private void Cut(string name, Texture? shape, Vector2 at, float angle, Vector2 fromSize, Vector2 toSize)
    {
        var hole = new SceneObject(name) { Layer = SceneObject.Layer };
        var place = hole.Transform;
        hole.AddComponent<SpriteMask>().Sprite = shape;
        place.SetParent(Transform);
        var shapeWidth = shape ? shape.ShownSize.x : 1;
        var unit = Transform.LocalScale.x * shapeWidth;
        place.Position = at;
        place.Rotation = Quaternion.Euler(0, 0, angle);
        place.LocalScale = fromSize / unit;
        var closing = place.ScaleTo(toSize / unit, timeMove);
        if (curve is { Count: > 0 }) closing.With(curve);
    }
}
