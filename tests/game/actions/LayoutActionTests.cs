/*
 * Checks actions that place objects by the shape of the view, and those that measure cameras,
 * colliders and meshes. Most tests write actions as text, let Run execute them on the table and
 * then read a transform or a variable; others create an action directly and call Enter. A change
 * of the window is played through Host.Resize, after which placed objects must follow, unless the
 * game has moved them itself. The constructor supplies the camera from which the expected
 * positions are counted.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.CategoryMap;
using Kelvo.ToolKit.Content;

namespace JollyDish.Tests;

public sealed class LayoutActionTests : KitTest
{
    private readonly Camera camera;

    public LayoutActionTests()
    {
        Scenes.SetActive(Scenes.Create("Kitchen"));
        camera = AddCamera();
        // Size is half the height of the view. At an aspect of 2 the edges therefore lie at x =
        // -10 and 10 and y = -5 and 5, and the numbers in the tests below start from there.
        camera.Size = 5;
    }

    /// <summary>
    /// The plate's collider is 2 wide and 1 high, so half of it is taken off at the edges. In the
    /// first case the left edge is at -6.667, and adding 1 and the indent 0.2 gives -5.467; the top
    /// gives 5 - 0.5 - 0.2 = 4.3. A mirrored plate must give the same place. Sticking to a side
    /// changes only x and ignores the width. For the presets, an entry with a matching shape wins
    /// over entries without one, which serve when nothing matches.
    /// </summary>
    [Theory]
    [InlineData(4 / 3f, "WJ_PositionGUIElements: { leftTop: Plate, leftTopIndent: 0.2 }", -5.467f, 4.3f, 0)]
    [InlineData(2.05f, "WJ_PositionGUIElements: { rightTop: Plate }", 9.25f, 4.5f, 0)]
    [InlineData(2.05f, "Place: { target: Plate, what: Scale, x: -1 } + WJ_PositionGUIElements: { rightTop: Plate }", 9.25f, 4.5f, 0)]
    [InlineData(2.05f, "QZ_PositionGUIElements: { rightTop: Plate }", 7.2f, 4.5f, 0)]
    [InlineData(2.05f, "QZ_PositionGUIElements: { leftBottom: Plate }", -9.25f, -4.5f, 0)]
    [InlineData(2, "WJ_PositionButtonsGUI: { backButton: Plate, reloadButton: Bowl, viewability: 1 }", -9, 4.5f, -995)]
    [InlineData(2, "XQ_StickToCameraSide: { fsmOwnerDefault: Plate, cameraSide: Left }", -10, 20, 30)]
    [InlineData(1.7f, "QX_SetGoPosAndScaleFromAscpect: { goParam: [{ go: Plate, positionAndScale: "
        + "[{ positionLocal: [1, 1] }, { ascpect: _16on9, positionLocal: [2, 2] }, { positionLocal: [3, 3] }] }] }", 2, 2, 0)]
    [InlineData(1.6f, "QX_SetGoPosAndScaleFromAscpect: { goParam: [{ go: Plate, positionAndScale: "
        + "[{ ascpect: _16on9, positionLocal: [2, 2] }, { positionLocal: [3, 3] }] }] }", 3, 3, 0)]
    public void Objects_are_placed_by_the_view(float aspect, string action, float x, float y, float z)
    {
        // The aspect has to be set before Run, because the actions place the plate while Run steps
        // the host.
        camera.Aspect = aspect;
        Run(action);
        Assert.Empty(Host.Errors);
        AssertNear(new(x, y, z), Part("Plate").Transform.Position);
    }

    /// <summary>
    /// The first resize gives an aspect of 2, hence -10 + 1 = -9 and 5 - 0.5 = 4.5. After the game
    /// has put the plate elsewhere, the next resize has to leave it alone.
    /// </summary>
    [Fact]
    public void Corners_follow_the_window_until_the_game_moves_the_object()
    {
        Run("WJ_PositionGUIElements: { leftTop: Plate }");
        var plate = Part("Plate").Transform;
        Host.Resize(1000, 500);
        AssertNear(new(-9, 4.5f, 0), plate.Position);
        plate.Position = Vector3.Zero;
        Host.Resize(500, 500);
        AssertNear(Vector3.Zero, plate.Position);
    }

    /// <summary>
    /// The indent is 0.125 at first and becomes 2 after the first placing, so the extra step places
    /// the plate again with 2. YES then leaves Go, which ends the work per frame, and the resize
    /// alone must still use the last indent: -10 + 1 + 2 = -7 and 5 - 0.5 - 2 = 2.5.
    /// </summary>
    [Fact]
    public void Corners_follow_the_window_from_where_they_have_slid()
    {
        Run("QZ_PositionGUIElements: { leftTop: Plate, leftTopIndent: $x, everyFrame: true } + SetValue: { store: $x, value: 2.0 }");
        Host.Step();
        Machine.RaiseEvent("YES");
        Host.Resize(1000, 500);
        AssertNear(new(-7, 2.5f, 0), Part("Plate").Transform.Position);
    }

    /// <summary>
    /// The number is written once with a decimal point and once without, as both forms must be read
    /// as a scale. The depth stays 0.01 in both cases.
    /// </summary>
    [Theory]
    [InlineData("2.5", 2.5f)]
    [InlineData("2", 2)]
    public void The_corner_buttons_have_the_size_that_the_globals_give(string written, float scale)
    {
        Author("globals.yaml", $"JollyDishes/GUIButtonsScale: {written}");
        Run("WJ_PositionButtonsGUI: { backButton: Plate }");
        Assert.Equal(new Vector3(scale, scale, 0.01f), Part("Plate").Transform.LocalScale);
    }

    [Fact]
    public void A_preview_button_stays_in_front_of_the_camera()
    {
        var button = Child(camera.SceneObject, "Button");
        button.AddComponent<BoxCollider2D>();
        button.Transform.LocalPosition = new(0, 0, 20);
        new QZ_PositioningPreviewButton { Owner = button }.Enter();
        Assert.Equal(20, button.Transform.LocalPosition.z);
    }

    /// <summary>
    /// The canvas takes the camera's x and y and stands 20 in front of it: -1000 + 20 = -980.
    /// </summary>
    [Fact]
    public void A_canvas_moves_in_front_of_the_camera_that_it_is_given()
    {
        camera.Transform.Position = new(500, 0, -1000);
        var panel = new SceneObject("Panel").AddComponent<Canvas>();
        new ZX_SetCanvasCamera { Owner = panel.SceneObject, Camera = camera.SceneObject, CameraDistance = 20f }.Enter();
        Host.Step();
        AssertNear(new(500, 0, -980), panel.Transform.Position);
    }

    [Fact]
    public void A_turn_by_the_game_survives_every_change_of_the_window()
    {
        Run("WJ_PositionGUIElements: { leftTop: Plate }");
        var plate = Part("Plate").Transform;
        var turn = Quaternion.Euler(0, 0, 90);
        // The turn is made after the action has placed the plate, so a refit that restored the
        // whole earlier transform would lose it.
        plate.LocalRotation = turn;
        // The turn must also survive when another script places the plate afterwards.
        RefittedPlace.Apply(plate.SceneObject, placer: this, () => plate.LocalScale = Vector3.One);
        Host.Resize(1000, 500);
        Host.Resize(500, 500);
        Assert.Equal(turn, plate.LocalRotation);
    }

    /// <summary>
    /// The window has the 4:3 shape at the start, so the preset doubles the scale at once. At 1600
    /// by 900 no entry fits, and the plate's own scale of 1 has to return.
    /// </summary>
    [Fact]
    public void A_preset_is_undone_when_the_window_leaves_its_shape()
    {
        Run("QX_SetGoPosAndScaleFromAscpect: { goParam: [{ go: Plate, positionAndScale: [{ ascpect: _4on3, scaleLocal: [2, 2, 2] }] }] }");
        Assert.Equal(2, Part("Plate").Transform.LocalScale.x);
        Host.Resize(1600, 900);
        Assert.Equal(1, Part("Plate").Transform.LocalScale.x);
    }

    /// <summary>
    /// The second visit finds the plate already doubled by the preset. If it took that scale for
    /// the plate's own, the resize would leave 2 instead of 1. The position is the game's and must
    /// stay at its latest value, (5, 6).
    /// </summary>
    [Fact]
    public void A_preset_goes_with_the_window_when_the_game_has_moved_the_object_between_two_visits()
    {
        Run("QX_SetGoPosAndScaleFromAscpect: { goParam: [{ go: Plate, positionAndScale: [{ ascpect: _4on3, scaleLocal: [2, 2, 2] }] }] }");
        var plate = Part("Plate").Transform;
        plate.Position = new(3, 4);
        Again();
        plate.Position = new(5, 6);
        Host.Resize(1600, 900);
        Assert.Equal((new Vector3(5, 6), Vector3.One), (plate.Position, plate.LocalScale));
    }

    [Fact]
    public void An_interface_element_that_is_anchored_to_a_corner_is_fitted_to_each_window()
    {
        Author("scenes/Interface.yaml", """
            - name: Interface
              with: { Canvas: {} }
              children: [{ name: Button, with: { Rectangle: { anchorMin: [0, 0], anchorMax: [0, 0] } } }]
            """);
        Host.Load("Interface", LoadMode.Additive);
        var button = Host.Find("Button").Transform;
        // The function reads the aspect when it is called, not when it is handed over. The result
        // 3 = 1500 / 500 therefore shows that the resize has called it again.
        RefittedPlace.Apply(button.SceneObject, placer: this, () => button.LocalScale = Vector3.One * camera.Aspect);
        Host.Resize(1500, 500);
        Assert.Equal(3, button.LocalScale.x);
    }

    /// <summary>
    /// While the action runs, $x is 0.125 and $spot is [1, 1]; both change right afterwards. The
    /// indent gives -10 + 1 + 0.125 = -8.875. Viewability is the share of the half size that is
    /// moved into view, so x is -10 + 0.125 * 1 and y is 5 - 0.125 * 0.5. In the last case the
    /// table goes to 10 - 1 - 0.125 = 8.875, and the plate lies 10 further right.
    /// </summary>
    [Theory]
    [InlineData("QX_SetGoPosAndScaleFromAscpect: { goParam: [{ go: Plate, positionAndScale: [{ positionLocal: $spot }] }] }", 1, 1)]
    [InlineData("WJ_PositionGUIElements: { leftTop: Plate, leftTopIndent: $x }", -8.875f, 4.375f)]
    [InlineData("WJ_PositionButtonsGUI: { backButton: Plate, reloadButton: Bowl, viewability: $x }", -9.875f, 4.9375f)]
    // Here the table moves, with the plate on it.
    [InlineData("QX_BoxCollider2D: { enabled: true, size: [2, 1] } + QZ_PositioningPreviewButton: { rightIndentX: $x }", 18.875f, 24.75f)]
    public void A_place_stays_when_the_graph_uses_the_variable_again(string action, float x, float y)
    {
        Run($"SetValue: {{ store: $spot, value: [1, 1] }} + {action} + "
            + "SetValue: { store: $spot, value: [7, 7] } + SetValue: { store: $x, value: 3.0 }");
        // Only a resize makes the actions place their objects again, and this must use the values
        // from their first run, not 3.0 or [7, 7].
        Host.Resize(1000, 500);
        AssertNear(new(x, y), (Vector2)Part("Plate").Transform.Position);
    }

    /// <summary>
    /// The preset names no shape, so it applies to both windows. A scale of zero set by the game
    /// must still outlast the two changes.
    /// </summary>
    [Fact]
    public void A_preset_does_not_bring_back_what_the_game_has_shrunk_away()
    {
        Run("QX_SetGoPosAndScaleFromAscpect: { goParam: [{ go: Plate, positionAndScale: [{ scaleLocal: [2, 2, 2] }] }] }");
        var plate = Part("Plate").Transform;
        plate.LocalScale = Vector3.Zero;
        Host.Resize(1600, 900);
        Host.Resize(1000, 900);
        Assert.Equal(Vector3.Zero, plate.LocalScale);
    }

    /// <summary>
    /// The aspect actions draw their limits differently: 1.6 is 16on10 for XJ, 3on2 for WJ and
    /// 16on9 for QZ, so they can't share one table. Plate/C is 2 wide at a scale of 3, which
    /// measures 6, also when mirrored, but 2 without the scale. The table has no collider of its
    /// own and is measured by the plate's. Setting Aspect to 9 leaves the width at 8 * 2 = 16.
    /// </summary>
    [Theory]
    [InlineData(2.16f, "XJ_CHECKASPECT: { saveAspectName: $text, _iPhoneX: YES }", "text=iPhoneX;Yes")]
    [InlineData(1.6f, "XJ_CHECKASPECT: { saveAspectName: $text, _16on10: YES }", "text=16on10;Yes")]
    [InlineData(1.489f, "XJ_CHECKASPECT: { saveAspectName: $text, _4on3: YES }", "text=4on3;Yes")]
    [InlineData(2.2f, "WJ_CheckAspect: { saveAspectName: $text, _18on9: YES }", "text=18on9;Yes")]
    [InlineData(2.2f, "JD2_WJ_CheckAspect: { saveAspectName: $text, _16on9: YES }", "text=16on9;Yes")]
    [InlineData(1.6f, "WJ_CheckAspect: { saveAspectName: $text, _3on2: YES }", "text=3on2;Yes")]
    [InlineData(1.6f, "QZ_CheckAspect: { saveAspectName: $text }", "text=16on9;Done")]
    [InlineData(2.16f, "SetValue: { store: $x, value: 1 } + ZJ_CalcPosByResolution: { wndStep: $x }", "x=1.7")]
    [InlineData(2, "QX_GetCameraParam: { cameraSizeX: $x }", "x=10")]
    [InlineData(2, "WJ_GetSetMainCameraParam: { Get: false, OrthographicSize: 8, Aspect: 9 } + GetMainCameraParam: { XSize: $x }", "x=16")]
    [InlineData(2, "QX_CameraBounds: { go: Plate, multCameraHeight: 4, valueHeight: 9, fsmEventTrue: YES, fsmEventFlase: NO }", "Yes")]
    [InlineData(2, "QX_CameraBounds: { go: Plate, multCameraHeight: 4, valueWidht: 1, fsmEventTrue: YES, fsmEventFlase: NO }", "No")]
    [InlineData(2, "QZ_GetBoxColliderSize: { obj: Plate/C, storeXSize: $x }", "x=6")]
    [InlineData(2, "QZ_GetBoxColliderSize: { obj: Plate/C, considerScale: false, storeXSize: $x }", "x=2")]
    [InlineData(2, "Place: { target: Plate/C, what: Scale, x: -3 } + QZ_GetBoxColliderSize: { obj: Plate/C, storeXSize: $x }", "x=6")]
    [InlineData(2, "WJ_GetBoxColliderSize: { storeXSize: $x }", "x=2")]
    [InlineData(2, "QY_ColliderBounds: { Go: Plate/C, boundsType: y, value: $x }", "x=3")]
    [InlineData(2, "SetActive: { sceneObject: Plate/C } + QY_ColliderBounds: { Go: Plate/C, inChildren: true, value: $x }", "x=6")]
    [InlineData(2, "QX_BoxCollider: { sceneObject: Plate, BaseValue: [{ size: true }] } + WJ_GetBoxColliderSize: { storeXSize: $x }",
        "x=2")]
    [InlineData(2, "QX_BoxCollider2D: { size: [4, 7] } + JD2_WJ_GetBoxCollider2DSize: { storeYSize: $x }", "x=7")]
    [InlineData(2, "QX_Rigidbody2D: { gravityScale: 2 } + Field: { path: Body.gravityScale, get: $x }", "x=2")]
    [InlineData(2, "JD1_QY_SIZES_ScaleFix: { tag: Middle, result: $x }", "x=0.35")]
    public void Cameras_and_colliders_are_measured(float aspect, string actions, string expected)
    {
        camera.Aspect = aspect;
        Run(actions);
        Expect(expected);
    }

    /// <summary>
    /// The setter meets a window of 2000 by 1000 first and another one after it. The x of 17 is 10
    /// + 7, so the shift must not be added a second time, which would give 24. Widths 1850 and 1849
    /// lie on the two sides of a limit and get different sizes.
    /// </summary>
    [Theory]
    [InlineData(1850, 604, 17)]
    [InlineData(1849, 578, 17)]
    [InlineData(1600, 683, 17)]
    [InlineData(1333, 768, 0)]
    public void The_aspect_setter_zooms_and_shifts_once_however_often_the_window_changes(int width, float size, float x)
    {
        camera.Transform.Position = new(10, 0, -1000);
        Host.Resize(2000, 1000);
        new SceneObject("Setter").AddComponent<JW_COO_AspectSetter>(setter => setter.CameraXShift = 7);
        Host.Resize(width, 1000);
        Assert.Equal((size, new Vector3(x, 0, -1000)), (camera.Size, camera.Transform.Position));
    }

    /// <summary>
    /// Interface has no camera, and the camera of Frame sits on a child, so both are passed over
    /// although they come first. Lens carries one itself, which gives 700.
    /// </summary>
    [Fact]
    public void A_graph_reads_the_first_root_object_with_a_camera_for_the_scene()
    {
        Author("scenes/Game.yaml", """
            - { name: Interface, with: { Canvas: {} } }
            - { name: Frame, children: [{ name: Eye, with: { Camera: { size: 500 } } }] }
            - { name: Lens, with: { Camera: { size: 700 } } }
            """);
        Host.Load("Game");
        var read = new WJ_GetSetMainCameraParam { OrthographicSize = 0f };
        read.Enter();
        Assert.Equal(700, read.OrthographicSize.Value);
    }

    /// <summary>
    /// Side has a camera but no tag, Rig has the tag but no camera, and only Eye has both. The
    /// second scene brings no camera at all, so the answer falls back to Camera.Main.
    /// </summary>
    [Fact]
    public void The_camera_of_the_newest_scene_wins()
    {
        Author("scenes/Interface.yaml", "- { name: Buttons, with: { Canvas: {} } }");
        Author("scenes/Game.yaml", """
            - { name: Side, with: { Camera: {} } }
            - { name: Rig, tag: MainCamera, children: [ { name: Eye, tag: MainCamera, with: { Camera: {} } } ] }
            """);
        Host.Load("Game", LoadMode.Additive);
        Assert.Equal("Eye", SceneCamera.GetMainCamera()!.Name);
        Host.Load("Interface", LoadMode.Additive);
        Assert.Same(Camera.Main, SceneCamera.GetMainCamera());
    }

    /// <summary>
    /// Loading the game must put the map to sleep, make the game the active scene and hang the
    /// views on its camera. Unloading it has to reverse this and send LEVEL LOADED to the map's
    /// machine, which shows as the state Shown.
    /// </summary>
    [Fact]
    public void The_map_sleeps_below_a_game_and_wakes_after_it()
    {
        Author("scenes/ICONS.yaml", """
            - { name: Map }
            - { name: MapEye, tag: MainCamera, with: { Camera: {} } }
            - name: Loader
              with:
                StateMachine: { states: { Idle: {}, Shown: {} }, any: { LEVEL LOADED: Shown } }
                SceneLoaderInitialize: { uiContainer: /Map, sceneStateMachine: self, mapSceneMainCamera: /MapEye }
            """);
        Author("scenes/Game.yaml", "- { name: Eye, tag: MainCamera, with: { Camera: {} } }");
        RemoteFile.StartServices();
        Host.Load("ICONS");
        var map = Host.Find("Map");
        Assert.Equal("MapEye", CameraOfViews());
        var game = Host.Load("Game", LoadMode.Additive);
        Assert.Equal((false, game, "Eye"), (map.ActiveSelf, Scenes.Active, CameraOfViews()));
        Scenes.Unload(game);
        Host.Step(2);
        Assert.Equal((true, "Shown"), (map.ActiveSelf, QJ_SceneLoader.mapSceneStateMachine!.ActiveState));
        Assert.Equal("MapEye", CameraOfViews());
        AssertSilent();

        // The views hang below the camera in use, so the name of their parent tells which one that
        // is; it is null while there is no container or no parent.
        static string? CameraOfViews() => AppState.instance.uiContainer?.Transform.Parent?.Name;
    }

    /// <summary>
    /// A base flag of true keeps the collider's own value, so Polygons is ignored and Outlines
    /// stays, while Manual is taken because its flag is false. The edge radius stays 3 because none
    /// is given.
    /// </summary>
    [Fact]
    public void A_composite_collider_takes_only_the_values_given()
    {
        var composite = new SceneObject("Wall").AddComponent<CompositeCollider2D>(wall => wall.EdgeRadius = 3);
        new QX_CompositeCollider
        {
            go = composite.SceneObject,
            enable = false,
            debugLog = true,
            geometryType = CompositeGeometry.Polygons,
            baseGeometryType = true,
            generationType = CompositeGeneration.Manual,
            baseGenerationType = false,
        }.Enter();
        Assert.Equal((false, 3, CompositeGeometry.Outlines, CompositeGeneration.Manual),
            (composite.Enabled, composite.EdgeRadius, composite.GeometryType, composite.GenerationType));
        // Values left alone are reported in this order, including geometryType, which its flag
        // held back. The leading spaces belong to the logged text.
        Assert.Equal(["isTrigger", " usedByEffector", " offset", "geometryType", "vertexDistance", "edgeRadius"],
            Host.Console.Select(line => line.Text.Replace(" is none", "")));
    }

    /// <summary>
    /// The plate's wide collider, 200 below its centre, is the floor. The material is given to the
    /// body only. Gravity pulls the bowl down, so an upward speed above 300 can come only from a
    /// bounce.
    /// </summary>
    [Fact]
    public void A_body_lends_its_bounce_to_its_colliders()
    {
        Author("resources/Rubber.data.yaml", "{ type: SurfaceMaterial, bounce: 1 }");
        Run("QX_BoxCollider2D: { sceneObject: Plate, enabled: true, size: [900, 50], offset: [0, -200] } + "
            + "QX_BoxCollider2D: { sceneObject: Bowl, enabled: true, size: [50, 50] } + "
            + "QX_Rigidbody2D: { sceneObject: Bowl, gravityScale: 100, material: Rubber }");
        Host.StepUntil(() => Part("Bowl").GetComponent<Body>()!.Velocity.y > 300, limit: 60);
    }

    /// <summary>
    /// The box reaches from 1 - 1 = 0 to 2 in x and from -2 to 2 in y, and its near face is at 3 -
    /// 3 = 0. The four corners run round that face from the lower left, at a depth of 0.01, and the
    /// box collider is gone afterwards.
    /// </summary>
    [Fact]
    public void A_flat_collider_covers_the_face_of_the_box()
    {
        Run("QX_BoxCollider: { Size: [2, 4, 6], Center: [1, 0, 3] } + WJ_CreateMeshColliderFromBoxCollider");
        Assert.Null(Table.GetComponent<BoxCollider>());
        Assert.Equal([new(0, -2, 0.01f), new(2, -2, 0.01f), new(2, 2, 0.01f), new Vector3(0, 2, 0.01f)],
            Table.GetComponent<MeshCollider>()!.Mesh!.Vertices);
    }

    /// <summary>
    /// The tiles are 2 wide. At -3 and 3 they reach from -4 to 4, which is 8. Both at 5 reach only
    /// from 4 to 6, but counting the origin gives 6. A hidden row measures 0.
    /// </summary>
    [Theory]
    [InlineData(-3, 3, 8)]
    [InlineData(5, 5, 6)]
    [InlineData(5, 5, 0, false)]
    public void The_span_of_meshes_includes_the_origin(float first, float second, float span, bool isShown = true)
    {
        var row = new SceneObject("Row");
        row.SetActive(isShown);
        foreach (var x in new[] { first, second })
        {
            var tile = Child(row, "Tile");
            tile.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(2, 2);
            tile.Transform.Position = new(x, 0, 0);
        }
        var action = new GetMaxBounds { sceneObject = row, isRealSize = true, value = 0f };
        action.Enter();
        Assert.Equal(span, action.value.Value);
    }

    [Fact]
    public void A_hidden_group_has_the_size_of_its_part()
    {
        var group = new SceneObject("Group");
        Child(group, "Part").AddComponent<BoxCollider>().Size = new(6, 2, 1);
        group.SetActive(false);
        var seen = new QY_ColliderBounds { Go = group, inChildren = true, value = 0f };
        var written = new WJ_GetBoxColliderSize { obj = group, storeXSize = 0f };
        seen.Enter();
        written.Enter();
        Assert.Equal((6, 6), (seen.value.Value, written.storeXSize.Value));
    }

    /// <summary>
    /// The parents scale the leaf by 0.5 * 2 = 1, 1 * 2 = 2 and 0 * 2 = 0. The first two are
    /// divided out, giving 1 and 0.5. In z the zero of the root is skipped, since it can't be
    /// divided by, and only the branch's 2 counts: 0.5.
    /// </summary>
    [Fact]
    public void A_world_scale_undoes_the_parents_but_not_a_zero()
    {
        var root = new SceneObject("Root");
        var leaf = Child(Child(root, "Branch"), "Leaf");
        root.Transform.LocalScale = new(0.5f, 1, 0);
        leaf.Transform.Parent!.LocalScale = new(2, 2, 2);
        new WJ_SetGlobalScale { obj = leaf, vector = Vector3.One }.Enter();
        Assert.Equal(new(1, 0.5f, 0.5f), leaf.Transform.LocalScale);
    }

    /// <summary>
    /// The slot lies below P_2 in both numbered groups: group 1 gives 2 and group 3 gives (3 - 1) *
    /// 3 + 2 = 8. A group without a number leaves the names of slot and figure as they are.
    /// </summary>
    [Theory]
    [InlineData("SlotGrp_3", "P8", "8_PERS")]
    [InlineData("SlotGrp_1", "P2", "2_PERS")]
    [InlineData("Short", "Slot", "Figure")]
    public void Slots_are_numbered_through_their_groups(string group, string slotName, string figureName)
    {
        var slot = Child(Child(Child(new(group), "Row"), "P_2"), "Slot");
        var figure = Child(slot, "Figure");
        new Ebbot_Halloween_NameForScenario { Owner = slot }.Enter();
        Assert.Equal((slotName, figureName), (slot.Name, figure.Name));
    }

    [Fact]
    public void Actions_that_run_every_frame_make_no_garbage()
    {
        // The entries lack their closing brace, because the same ending with everyFrame is added
        // to all of them before Run.
        string[] unclosed =
        [
            "WJ_GetChild: { childName: Seed, storeResult: $thing", "WJ_GetNearestChild: { parent: Plate, maxNeedDistance: 99",
            "WJ_SetLayer: { sceneObject: [Plate], isRecursive: true", "QZ_PositionGUIElements: { leftTop: Plate",
            "QX_ValueCompare: { value: $x, events: [{ value: 1 }, { value: 2.5 }]", "WJ_SelectRandomEvent: { events: [A, B]",
            "JW_COO_StringComarator: { stringVariable: $text, containsString: $words", "ConvertStringToFloat: { stringVariable: '1,5'",
            "GetMaxBounds: { value: $x", "QY_ColliderBounds: { inChildren: true", "WJ_SetGlobalScale: { obj: Plate/C, x: 1",
            "WJ_ObjectIsNull: { Object: $thing", "QJ_Vector_Compare: { equal: $flag", "ZJ_CompareChildCount: { equal: EQUAL",
        ];
        Run(string.Join(" + ", unclosed.Select(action => action + ", everyFrame: true }")));
        // The first frames may still allocate for things that are set up once, so they pass before
        // the count begins. The state Go at the end shows that the actions were still running
        // while it was measured.
        Host.Step(10);
        Assert.Equal(0, Garbage.Of(() => Host.Step(60)));
        Expect("Go");
    }
}
