using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>
/// Builds the guide of a letter: outlined bands, dots and markers. Bands and markers start to fade in when they are made.
/// </summary>
public static class BackgroundGenerator
{
    public const float AppearTime = 0.5f, DelayTime = 0;

    /// <summary>The length over which dots fade before and after an indent.</summary>
    private const float IndentFade = 100;

    private const float JustInFrontOfOutlines = -0.1f;

    public static SceneObject CreateCharacterBackground(RenderedBackgroundSettings settings, Character character, Transform parent)
    {
        var background = DrawingOrder.NewLayer("ParentForBackgrounds", parent, depth: 0);
        GenerateBackgroundForCharacter(settings, character, background.Transform);
        return background;
    }

    public static void GenerateBackgroundForCharacter(RenderedBackgroundSettings settings, Character character, Transform parent)
    {
        foreach (var curve in character.curves)
            Hang(CreateBackground(settings, curve, character.width, character.backgroundColor), parent, DrawingOrder.Outline);
    }

    /// <summary>The outline, with the fill as its child.</summary>
    public static SceneObject CreateBackground(RenderedBackgroundSettings settings, Curve curve, float width, Color color)
    {
        var outline = CreateCurveBackground(curve, settings.backgroundOutlineSizeMultiplier * width, settings.backgroundOutsideColor);
        Hang(CreateCurveBackground(curve, width, color), outline.Transform, DrawingOrder.InActiveBackground);
        return outline;
    }

    public static SceneObject CreateCurveBackground(Curve curve, float backgroundWidth, Color color)
    {
        var band = new SceneObject("Background");
        MeshGenerator.Show(band, MeshGenerator.GetCurveMesh(curve, backgroundWidth / 2), MeshGenerator.GetColorMaterial(color));
        AppearBehaviour.AppearObject(band, AppearTime, DelayTime);
        return band;
    }

    /// <summary>Makes the whole letter in one colour. It lies behind the strokes that the child has drawn.</summary>
    public static SceneObject CreateDrawedCharacter(Character character, Color color, Transform parent)
    {
        var letter = DrawingOrder.NewLayer("DrawedCharacter", parent, depth: 0);
        foreach (var curve in character.curves)
            Hang(CreateCurveBackground(curve, character.width, color), letter.Transform, JustInFrontOfOutlines);
        return letter;
    }

    public static SceneObject CreateDotsCurve(RenderedBackgroundSettings settings, Transform parent, Character character, Curve curve)
    {
        var group = CreateDots(settings, curve, character).Transform;
        var holder = CreateParent(parent, group.SceneObject);
        var scale = DotScale(settings, character);

        // CreateDots makes a quad for each dot, and these quads differ in length. One shared rectangle makes all dots equally long.
        var mesh = OwnedAssets.Keep(holder, "mesh", BasicRectangleMesh(scale * settings.dotsWidth / 2, scale * settings.dotsLength / 2));
        for (var i = 0; i < group.ChildCount; i++)
        {
            group.GetChild(i).GetComponent<MeshFilter>()!.SharedMesh = mesh;
            group.GetChild(i).GetComponent<Renderer>()!.SharedMaterial = new("Calligraphy/TexturedDot")
            {
                Color = Color.Lerp(settings.dotsColorStart, settings.dotsColorEnd, (float)i / Math.Max(1, group.ChildCount - 1)),
                MainTexture = settings.dotsTexture,
            };
        }
        return holder;
    }

    public static SceneObject CreateDots(RenderedBackgroundSettings settings, Curve curve, Character character)
    {
        var scale = DotScale(settings, character);
        return MeshGenerator.GetSquareTexturedDotSceneObject(curve, halfWidth: scale * settings.dotsWidth / 2,
            dotLength: scale * settings.dotsLength, spaceLength: scale * settings.dotsSpacesLength, character.indents,
            BezierMath.GetCurveIndex(character, curve));
    }

    public static SceneObject CreateParent(Transform parent, SceneObject dots)
    {
        var holder = DrawingOrder.NewLayer("ParentForDots", parent, DrawingOrder.Dots);
        Hang(dots, holder.Transform, z: 0);
        return holder;
    }

    /// <summary>Makes a rectangle from half its width and half its height; u runs along y.</summary>
    public static Mesh BasicRectangleMesh(float xSize, float ySize) => MeshGenerator.GetMeshByParameters(
        [new(-xSize, -ySize, 0), new(-xSize, ySize, 0), new(xSize, ySize, 0), new(xSize, -ySize, 0)],
        [0, 1, 2, 0, 2, 3], [new(0, 0), new(1, 0), new(1, 1), new(0, 1)]);

    /// <summary>
    /// Tells how visible a dot is at each length along the stroke. An indent is a gap without dots at the start of a part. After
    /// the gap, the dots go on.
    /// </summary>
    public static Engine.Curve GetAlphaCurve(Character character, Curve curve)
    {
        var keys = new List<Key>();
        var start = 0f;
        var index = BezierMath.GetCurveIndex(character, curve);
        for (var part = 0; part < curve.parts.Length; part++)
        {
            // An entry has the stroke in x, the part in y and the length in z. A later entry for the same part replaces an earlier one.
            var entries = (character.indents ?? []).Where(entry => entry.x == index && entry.y == part);
            var indent = entries.Select(entry => entry.z).LastOrDefault(0);
            if (indent == 0) keys.Add(new(start, 1));
            else keys.AddRange(new(start - IndentFade, 1), new(start, 0), new(start + indent, 0), new(start + indent + IndentFade, 1));
            start += curve.parts[part].length;
        }
        return new([.. keys, new(start, 1)]);
    }

    /// <summary>Markers whose template is not set are left out.</summary>
    public static List<DrawingObject> InitStartAndEndObjects(RenderedBackgroundSettings settings, Transform parent, Character character,
        Curve curve)
    {
        List<DrawingObject> markers = [];
        if (settings.startCurveGO) markers.Add(new(DrawingObjectType.StartObject, InitStartSceneObject(settings, parent, curve)));
        if (settings.endCurveGO) InitEndSceneObjectt(markers, settings, parent, character, curve);
        return markers;
    }

    public static SceneObject InitStartSceneObject(RenderedBackgroundSettings settings, Transform parent, Curve curve) =>
        CreateStartObject(settings, parent, curve.startPoint);

    /// <summary>One marker at the stroke's end, and one at each stop point.</summary>
    public static void InitEndSceneObjectt(
        List<DrawingObject> markers, RenderedBackgroundSettings settings, Transform parent, Character character, Curve curve)
    {
        var stops = character.StopsOf(BezierMath.GetCurveIndex(character, curve));
        foreach (var part in stops.Prepend(curve.parts.Length - 1))
            markers.Add(new(DrawingObjectType.EndObject, CreateEndObject(settings, parent, curve.parts[part].endPoint)));
    }

    public static SceneObject CreateStartObject(RenderedBackgroundSettings settings, Transform parent, Vector3 position) =>
        CreateSceneObject(settings.startCurveGO!, parent, position with { z = DrawingOrder.StartSceneObject });

    public static SceneObject CreateEndObject(RenderedBackgroundSettings settings, Transform parent, Vector3 position) =>
        CreateSceneObject(settings.endCurveGO!, parent, position with { z = DrawingOrder.EndSceneObject });

    public static SceneObject CreateSceneObject(SceneObject template, Transform parent, Vector3 position)
    {
        var copy = EngineObject.Clone(template, parent);
        copy.SetActive(true);
        copy.Transform.LocalPosition = position;
        AppearBehaviour.AppearObject(copy, AppearTime, DelayTime);
        return copy;
    }

    private static float DotScale(RenderedBackgroundSettings settings, Character character) =>
        character.width / settings.backgroundExampleForDotsWidth;

    private static void Hang(SceneObject child, Transform parent, float z)
    {
        child.Transform.SetParent(parent, keepWorld: false);
        child.Transform.LocalPosition = new(0, 0, z);
    }
}
