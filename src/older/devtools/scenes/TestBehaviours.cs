using System.Globalization;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.CategoryMap;
using Kelvo.ToolKit.Content;

namespace JollyDishes;

/// <summary>The key S saves a large picture of the screen in the user's folder of pictures.</summary>
public sealed class ScreenShot : Script
{
    public string filename = "ScreenShot";
    public bool autoNumber = true;
    public int superSize = 4, screenshotCount;

    protected override void OnUpdate()
    {
        if (!Input.KeyPressed(Keys.S) || filename == "") return;
        var path = PathWith("");
        while (autoNumber && File.Exists(path))
        {
            screenshotCount++;
            path = PathWith($"{screenshotCount}");
        }
        var picture = Graphics.Capture(superSize);
        Folders.Replace(path, picture.EncodePng());
        Destroy(picture);
    }

    private string PathWith(string number) => Path.Combine(Folders.Pictures, $"{Path.GetFileName(filename)}{number}.png");
}

public sealed class TEST_RATINGSCENE : Script
{
    public void UpSceneRating()
    {
        Omnix_RatingScene.Instance.UpSceneRating(0.1f);
        LogRating();
    }

    protected override void OnStart() => LogRating();

    protected override void OnDestroy() => Omnix_RatingScene.Instance.SaveScenesRating();

    private static void LogRating() => EngineConsole.Log($"SCENE_RATING : {Omnix_RatingScene.Instance.GetSceneRating()}");
}

/// <summary>Writes the places of some objects to a file. The file is named after the aspect ratio of the camera.</summary>
public sealed class TestHalvek : Script
{
    public List<SceneObject> objects = [];

    /// <summary>The folder of the file. While it is empty, nothing is written.</summary>
    public string folder = "";

    public void Saveosition()
    {
        if (folder == "" || Camera.Main is not { } camera) return;
        var file = Path.Combine(folder, FormattableString.Invariant($"{camera.Aspect}.txt"));
        Folders.Replace(file, string.Concat(objects.Select(thing => Dump(thing.Transform))));
    }

    private static string Dump(Transform t) =>
        $"\nname: {t.SceneObject.Name}\n\nposition local: {t.LocalPosition}\n\nposition world: {t.Position}\n\nrotation: {t.Rotation}\n\n"
        + $"Scale local: {t.LocalScale}\n\nScale lossy: {t.WorldScale}\n{new string('-', 43)}";
}

/// <summary>The object follows the finger that holds it.</summary>
public sealed class TestDrag : Script
{
    private Vector2? lastPoint;

    // A second press changes nothing while the object is already held.
    private void OnMouseDownMT() => lastPoint ??= Finger.Point;

    private void OnMouseDragMT()
    {
        if (lastPoint is not { } before) return;
        Transform.LocalPosition += (Vector3)(Finger.Point - before);
        lastPoint = Finger.Point;
    }

    private void OnMouseUpMT() => lastPoint = null;
}

public sealed class Test_foodNames : Script
{
    public void ViewFoodsName() => EngineConsole.Log(string.Concat(Transform.Children.Select(child => $" / {child.SceneObject.Name}")));
}

/// <summary>Shows how many frames the machine draws in a second.</summary>
public sealed class XQ_showFPS : Script
{
    public RichTextBase? fpsText;
    public float deltaTime;
    private double lastFrame;

    protected override void OnEnable() => lastFrame = Time.Real;

    protected override void OnUpdate()
    {
        // Time.Delta would always give 60 frames, because the game counts every frame as equally long.
        var frameTime = (float)(Time.Real - lastFrame);
        lastFrame = Time.Real;
        // A new frame changes the shown time by a tenth of the difference, so that the number does not flicker.
        deltaTime += (frameTime - deltaTime) * 0.1f;
        fpsText?.Text = MathF.Ceiling(1 / deltaTime).ToString(CultureInfo.InvariantCulture);
    }
}

/// <summary>Does nothing.</summary>
public sealed class NewBehaviourScript : Script;

/// <summary>Logs the alpha texture of its object's material or, if there is no material, the name of this class.</summary>
public sealed class ZJ_TestAlpaTxr : Script
{
    protected override void OnStart()
    {
        if (GetComponent<MeshRenderer>()?.Material is { } material) EngineConsole.Log($"{material.GetTexture("_MainTex_Alpha")}");
        else EngineConsole.Log(nameof(ZJ_TestAlpaTxr));
    }
}

/// <summary>Logs the time that is left until the date in the setting "TestTime".</summary>
public sealed class QY_GetTime : Script
{
    protected override void OnStart() => EngineConsole.Log(
        DateTime.TryParse(PlayerPrefs.GetString("TestTime"), CultureInfo.InvariantCulture, out var moment)
            ? $"{moment - Time.LocalNow}"
            : "TestTime is no date");
}

/// <summary>Passes the chosen language to the state machine that loads the foods.</summary>
public sealed class DropDownIndex : Script
{
    public StateMachine? foodLoadFsm;
    public Dropdown? dropD;

    public void DropDownSet(int index)
    {
        if (foodLoadFsm?.Find("Lang") is Var<string> language)
        {
            // This line in the log tells the tester that the state machine has the variable.
            EngineConsole.Log(language.Name);
            language.Value = dropD?.Options.ElementAtOrDefault(index) ?? "";
        }
        foodLoadFsm?.RaiseEvent("QY/newFood");
    }
}

/// <summary>Logs whether there is a network. Reading ConnectionToInternet writes the line.</summary>
public sealed class TestConnection : Script
{
    protected override void OnStart() => _ = QX_CheckInet.ConnectionToInternet;
}
