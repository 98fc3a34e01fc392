using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// A spotlight. Its object has a dark sprite that covers the scene, and the spotlight cuts holes into this sprite with masks.
/// </summary>
public sealed class MaskCreator : Script
{
    /// <summary>The diameter of a hole that is larger than the screen, in world units.</summary>
    private const float WideOpen = 8000;

    /// <summary>How many times larger the holes become when the spotlight ends.</summary>
    private const float OpeningFactor = 100;

    /// <summary>The holes are round. With <c>capsul</c>, a straight band also joins each hole to the next hole.</summary>
    public enum Mode { circl, capsul }

    /// <summary>The shapes of a hole and of a band. The textures have to be square, but their size does not matter.</summary>
    public Texture? circl, square;

    /// <summary>A hole's diameter in world units.</summary>
    public float range = 100;
    public Curve? curve;

    /// <summary>The seconds that the holes take to shrink, and to open again at the end.</summary>
    public float timeMove = 1;
    public Vector2[] positions = [];
    public Mode mode;

    /// <summary>Has no effect: the sprite keeps its own colour.</summary>
    public Color colorFade;
    public SpriteRenderer? sr;

    /// <summary>Set from <see cref="Create"/> until <see cref="Done"/>.</summary>
    public bool trigger;

    /// <summary>Darkens the scene. The holes are larger than the screen at first, and then shrink around the positions.</summary>
    public void Create()
    {
        trigger = true;

        // An earlier Done may still be waiting to hide the dark sprite.
        CancelCalls();
        foreach (var hole in Transform.Children) DestroyNow(hole.SceneObject);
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

    /// <summary>Opens the holes and bands wide, and then hides the dark sprite.</summary>
    public void Done()
    {
        if (!trigger) return;
        trigger = false;
        foreach (var hole in Transform.Children)
        {
            Tweens.Stop(hole);
            var opened = hole.LocalScale * OpeningFactor;
            // A band keeps its length, because a longer one would stick out of the round holes with its corners.
            if (hole.GetComponent<SpriteMask>()!.Sprite == square) opened.x = hole.LocalScale.x;
            hole.ScaleTo(opened, timeMove).With(Ease.InQuart);
        }
        CallLater(SetActiveFalse, timeMove);
    }

    public void SetActiveFalse()
    {
        if (!trigger && sr) sr.Enabled = false;
    }

    /// <summary>Moves the dark sprite in front of the main camera, to the depth <paramref name="z"/>.</summary>
    public void CoverCamera(float z) => Transform.Position = (Camera.Main?.Transform ?? Transform).Position with { z = z };

    private void Cut(string name, Texture? shape, Vector2 at, float angle, Vector2 fromSize, Vector2 toSize)
    {
        var hole = new SceneObject(name) { Layer = SceneObject.Layer };
        var place = hole.Transform;
        hole.AddComponent<SpriteMask>().Sprite = shape;
        place.SetParent(Transform);

        // The width of the hole at a local scale of 1. The height is the same, because the texture is square and the spotlight is scaled
        // evenly.
        var unscaledSide = Transform.LocalScale.x * (shape ? shape.ShownSize.x : 1);
        place.Position = at;
        place.Rotation = Quaternion.Euler(0, 0, angle);
        place.LocalScale = fromSize / unscaledSide;
        // A hint can slow the game down. Its hand moves in real time even then, so the light must not lag behind.
        var closing = place.ScaleTo(toSize / unscaledSide, timeMove).InRealTime();
        if (curve is { Count: > 0 }) closing.With(curve);
    }
}
