using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Says where shadows fall, and sets up the planes' cameras in every frame. A scene without one gets one.</summary>
[SceneSingleton(OnlyActive: false, AutoCreate: true, DontDestroyOnLoad: false)]
public sealed class Shadow2DManager : SceneSingleton<Shadow2DManager>
{
    /// <summary>How deep a plane's camera sees; nothing else should lie so close behind a plane.</summary>
    public float ShadowSpaceDepth = 0.01f;

    /// <summary>The shift for each unit of a caster's distance, when there is no light.</summary>
    public Vector2 ShadowShifting = Vector2.One;

    /// <summary>How often a shadow's strength halves per unit of distance.</summary>
    public float ShadowFading;
    public Transform? LightObject;
    public int ShadowLayers = ~0;

    /// <summary>
    /// The scene is then drawn in slices from plane to plane, without textures, and shadows go through the frame's alpha.
    /// </summary>
    public bool AsFilter;
    public Shader? FilterShader, AlphaClearShader, PlaneShader, CasterShader;

    /// <summary>It is stored only: the caster shader replaces every other.</summary>
    public string? CasterShaderTag;

    private readonly List<Shadow2DPlane> planes = [], drawing = [];
    private readonly List<Camera> sliceCameras = [];
    private Material? alphaClearMaterial;

    /// <summary>The main camera and its own settings while filter mode has changed them.</summary>
    private (Camera camera, ClearMode clear, float far)? borrowed;

    public IReadOnlyList<Shadow2DPlane> Planes => planes;

    public void AddPlane(Shadow2DPlane plane) => planes.Add(plane);
    public void RemovePlane(Shadow2DPlane plane) => planes.Remove(plane);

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
        drawing.Clear();
        var main = Camera.Main;
        SortFarthestFirst();
        foreach (var plane in planes)
        {
            if (!main)
            {
                plane.Show(false);
                continue;
            }
            var eye = main.Transform.Position.z;
            var hasShadow = plane.UpdatePlane(this, eye + main.Near, eye + main.Far);
            if (hasShadow) drawing.Add(plane);
        }
        for (var i = 0; i < drawing.Count; i++) SetUpPlaneCamera(drawing[i], DepthBefore(main!, i, earlier: 0));
        if (AsFilter && drawing.Count > 0) Slice(main!);
        for (var i = 0; i < sliceCameras.Count; i++) sliceCameras[i].Enabled = AsFilter && i < drawing.Count;
    }

    protected override void OnDisable()
    {
        GiveBackMainCamera();
        foreach (var plane in planes) plane.Show(false);
        foreach (var camera in sliceCameras) camera.Enabled = false;
    }

    protected override void OnDestroy()
    {
        Destroy(alphaClearMaterial);
        foreach (var camera in sliceCameras) Destroy(camera.SceneObject);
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

    /// <summary>Sorts in place, and planes at one depth keep their order.</summary>
    private void SortFarthestFirst()
    {
        for (var i = 1; i < planes.Count; i++)
            for (var j = i; j > 0 && planes[j].Transform.Position.z > planes[j - 1].Transform.Position.z; j--)
                (planes[j], planes[j - 1]) = (planes[j - 1], planes[j]);
    }

    /// <summary>
    /// Spreads the planes' cameras, in their order, over the last unit of depth before the main camera. Half a place earlier
    /// there is room for a slice.
    /// </summary>
    private float DepthBefore(Camera main, int plane, float earlier) =>
        main.Depth - (drawing.Count - plane + earlier) / (drawing.Count + 1);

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

    /// <summary>A camera for what lies behind each plane; the main camera keeps what lies before the nearest.</summary>
    private void Slice(Camera main)
    {
        var far = main.Far;
        for (var i = 0; i < drawing.Count; i++)
        {
            if (i == sliceCameras.Count) AddSliceCamera();
            var slice = sliceCameras[i];
            var near = drawing[i].Transform.Position.z - main.Transform.Position.z;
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
            slice.Depth = DepthBefore(main, i, earlier: 0.5f);
            far = near;
        }
        borrowed = (main, main.Clear, main.Far);
        main.Clear = ClearMode.Nothing;
        main.Far = far;
    }

    private void AddSliceCamera()
    {
        var camera = CreateSliceCamera();
        alphaClearMaterial ??= new(AlphaClearShader!);
        camera.SceneObject.AddComponent<Shadow2DAlphaClearer>().AlphaClearMaterial = alphaClearMaterial;
        sliceCameras.Add(camera);
    }
}

/// <summary>Empties the frame's alpha behind its camera, so that the next plane's shadows can collect there.</summary>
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
