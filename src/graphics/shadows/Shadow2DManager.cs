using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Holds the settings for all shadows of a scene, and sets up the cameras of the shadow planes in every frame. A scene without a manager
/// gets one when it is needed.
/// </summary>
[SceneSingleton(OnlyActive: false, AutoCreate: true, DontDestroyOnLoad: false)]
public sealed class Shadow2DManager : SceneSingleton<Shadow2DManager>
{
    /// <summary>
    /// How far the camera of a plane sees behind the plane. To draw the shadows, the plane flattens its casters and moves them into this
    /// thin space, and then puts them back. No other objects should lie in this space.
    /// </summary>
    public float ShadowSpaceDepth = 0.01f;

    /// <summary>Without a light, a shadow is shifted by this much for each unit of distance between its caster and the plane.</summary>
    public Vector2 ShadowShifting = Vector2.One;

    /// <summary>How many times the strength of a shadow halves for each unit of distance between its caster and the plane.</summary>
    public float ShadowFading;
    public Transform? LightObject;
    public int ShadowLayers = ~0;

    /// <summary>
    /// Draws the shadows into the alpha of the frame instead of into textures. For this, the scene is drawn in slices from plane to plane.
    /// </summary>
    public bool AsFilter;
    public Shader? FilterShader, AlphaClearShader, PlaneShader, CasterShader;

    /// <summary>Has no effect: the caster shader replaces the shaders of all objects, whatever their tags are.</summary>
    public string? CasterShaderTag;

    /// <summary>
    /// The planes that have a shadow in this frame, from the farthest to the nearest. Entries behind them wait for further planes.
    /// </summary>
    public readonly List<PlaneSlice> PlaneSlices = [];

    private readonly List<Shadow2DPlane> planes = [];
    private int sliceCount;
    private Material? alphaClearMaterial;

    /// <summary>The main camera with its original settings, for as long as <see cref="AsFilter"/> has changed them.</summary>
    private (Camera camera, ClearMode clear, float far)? borrowed;

    public IReadOnlyList<Shadow2DPlane> Planes => planes;

    /// <summary>A plane, and the camera that draws the part of the scene behind it. Only <see cref="AsFilter"/> needs the camera.</summary>
    public sealed class PlaneSlice
    {
        public Shadow2DPlane? plane;
        public Camera? slice_cam;
    }

    public void AddPlane(Shadow2DPlane plane) => planes.Add(plane);
    public void RemovePlane(Shadow2DPlane plane) => planes.Remove(plane);

    /// <summary>
    /// The quads are hidden while shadows are measured and drawn. A plane may be a child of a caster, and its quad must cast no shadow.
    /// </summary>
    internal void ShowQuads(bool shown)
    {
        foreach (var plane in planes) plane.ShowQuad(shown);
    }

    public void CheckShaders()
    {
        FilterShader ??= Shader.Find("Shadow2D/Filter");
        AlphaClearShader ??= Shader.Find("Shadow2D/AlphaClear");
        PlaneShader ??= Shader.Find("Shadow2D/Plane");
        CasterShader ??= Shader.Find("Shadow2D/Caster");
    }

    public Camera CreateSliceCamera()
    {
        var home = new SceneObject("SliceCamera");
        ObjectUtils.ResetToParent(home.Transform, Transform);
        return home.AddComponent<Camera>();
    }

    protected override void OnLateUpdate()
    {
        CheckShaders();
        GiveBackMainCamera();
        sliceCount = 0;
        var main = Camera.Main;
        SortFarthestFirst();
        if (main) SetUpCameras(main);
        else
            foreach (var plane in planes) plane.Show(false);
        for (var i = 0; i < PlaneSlices.Count; i++)
        {
            var isUsed = i < sliceCount;
            if (!isUsed) PlaneSlices[i].plane = null;
            PlaneSlices[i].slice_cam?.Enabled = AsFilter && isUsed;
        }
    }

    protected override void OnDisable()
    {
        GiveBackMainCamera();
        foreach (var plane in planes) plane.Show(false);
        foreach (var slice in PlaneSlices) slice.slice_cam?.Enabled = false;
    }

    protected override void OnDestroy()
    {
        Destroy(alphaClearMaterial);
        foreach (var slice in PlaneSlices) Destroy(slice.slice_cam?.SceneObject);
    }

    private void GiveBackMainCamera()
    {
        if (borrowed is (var camera, var clear, var far))
        {
            camera.Clear = clear;
            camera.Far = far;
        }
        borrowed = null;
    }

    /// <summary>Planes at the same depth keep their order.</summary>
    private void SortFarthestFirst()
    {
        for (var i = 1; i < planes.Count; i++)
            for (var j = i; j > 0 && planes[j].Transform.Position.z > planes[j - 1].Transform.Position.z; j--)
                (planes[j], planes[j - 1]) = (planes[j - 1], planes[j]);
    }

    private void SetUpCameras(Camera main)
    {
        ShowQuads(false);
        foreach (var plane in planes)
        {
            var eye = main.Transform.Position.z;
            var hasShadow = plane.UpdatePlane(this, eye + main.Near, eye + main.Far);
            if (hasShadow) AddSlice(plane);
        }
        ShowQuads(true);
        for (var i = 0; i < sliceCount; i++) SetUpPlaneCamera(PlaneSlices[i].plane!, PlaneDepth(main, i));
        if (AsFilter && sliceCount > 0) Slice(main);
    }

    private void AddSlice(Shadow2DPlane plane)
    {
        if (sliceCount == PlaneSlices.Count) PlaneSlices.Add(new());
        PlaneSlices[sliceCount].plane = plane;
        sliceCount++;
    }

    // Cameras draw in the order of their depths: first slice 0, then plane 0, slice 1, plane 1, and so on, and the main camera at the end.
    private float PlaneDepth(Camera main, int plane) => main.Depth - (sliceCount - plane) / (sliceCount + 1f);
    private float SliceDepth(Camera main, int plane) => main.Depth - (sliceCount - plane + 0.5f) / (sliceCount + 1f);

    private void SetUpPlaneCamera(Shadow2DPlane plane, float depth)
    {
        var camera = plane.cam;
        camera.Background = Color.Clear;
        camera.Clear = AsFilter ? ClearMode.Nothing : ClearMode.Color;
        camera.CullingMask = ShadowLayers;
        camera.Near = 0;
        camera.Far = ShadowSpaceDepth;
        camera.Depth = depth;
        camera.SetReplacementShader(plane.CasterShader ?? CasterShader);
    }

    /// <summary>
    /// Draws the part of the scene behind each plane with a camera of its own. The main camera only draws what lies in front of the nearest
    /// plane.
    /// </summary>
    private void Slice(Camera main)
    {
        var far = main.Far;
        for (var i = 0; i < sliceCount; i++)
        {
            var slice = PlaneSlices[i].slice_cam ??= MakeSliceCamera();
            // A floor at the depth of its plane belongs behind the shadows, so the cut is made between the plane and its quad.
            var cut = PlaneSlices[i].plane!.Transform.Position.z - Shadow2DPlane.QuadLift / 2;
            var near = cut - main.Transform.Position.z;
            slice.Transform.Position = main.Transform.Position;
            slice.Transform.Rotation = main.Transform.Rotation;
            slice.Background = main.Background;
            slice.CullingMask = main.CullingMask;
            slice.Clear = i == 0 ? main.Clear : ClearMode.Nothing;
            slice.Size = main.Size;
            slice.Aspect = main.Aspect;
            slice.Viewport = main.Viewport;
            slice.Near = near;
            slice.Far = far;
            slice.Depth = SliceDepth(main, i);
            far = near;
        }
        borrowed = (main, main.Clear, main.Far);
        main.Clear = ClearMode.Nothing;
        main.Far = far;
    }

    private Camera MakeSliceCamera()
    {
        var camera = CreateSliceCamera();
        alphaClearMaterial ??= new(AlphaClearShader!);
        camera.SceneObject.AddComponent<Shadow2DAlphaClearer>().AlphaClearMaterial = alphaClearMaterial;
        return camera;
    }
}

/// <summary>Clears the alpha of the frame after its camera has drawn, so that the shadows of the next plane can be drawn there.</summary>
public sealed class Shadow2DAlphaClearer : Script
{
    public Material? AlphaClearMaterial;
    public Color ClearColor = Color.Clear;

    protected override void OnAfterRender(Camera camera)
    {
        if (!AlphaClearMaterial) return;
        AlphaClearMaterial.Color = ClearColor;
        Graphics.DrawQuad(new(0, 0, 1, 1), AlphaClearMaterial, space: DrawSpace.Unit);
    }
}
