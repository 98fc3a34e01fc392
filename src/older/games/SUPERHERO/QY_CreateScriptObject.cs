using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// A tool for authors. <see cref="AddMaska"/> gives a mask to each food below <see cref="par"/>, and then <see cref="AddCloAK"/> gives it a
/// cloak. When the script starts, it records where the masks sit.
/// </summary>
public sealed class QY_CreateScriptObject : Script
{
    private const string CloakName = "CLOAK";

    /// <summary>The mask lies behind the eyes by the first distance, and the cloak by the second.</summary>
    private const float MaskBehindEyes = 40, CloakBehindEyes = 600;

    /// <summary>
    /// <see cref="AddCloAK"/> gives this scale to <see cref="par"/>, so all foods below it shrink. The distances between the eyes and the
    /// cloak are meant for foods of this size.
    /// </summary>
    private const float FittingScale = 0.4f;

    public Transform? par, cloak;

    /// <summary>How far the cloak is from the left eye.</summary>
    public float x, y;
    public QY_MASK_DATA? maska;
    public SceneObject? maskaPef;

    private IEnumerable<Transform> Bodies => par?.Children.Select(food => food.GetChild(0)) ?? [];

    public static Transform? Find(Transform tr, string name) => tr.Children.FirstOrDefault(child => child.Name == name);

    public void AddMaska()
    {
        foreach (var body in Bodies)
        {
            var left = Eye(body, Rig.EyeL);
            var right = Eye(body, Rig.EyeR);
            var mask = Clone(maskaPef!, body).Transform;
            mask.Position = (left + right) / 2 + new Vector3(0, 0, MaskBehindEyes);
            // The tilt has no sign, so the mask tilts the same way whether the eyes slope up or down.
            var tilt = Vector2.Angle(right - left, Vector2.Right);
            mask.Rotation = Quaternion.Euler(0, 0, tilt);
        }
    }

    public void AddCloAK()
    {
        par?.LocalScale = Vector3.One * FittingScale;
        foreach (var body in Bodies)
        {
            var worn = Find(body, CloakName) ?? Clone(cloak!.SceneObject).Transform;
            worn.SceneObject.Name = CloakName;
            worn.SetParent(body);
            worn.Position = Eye(body, Rig.EyeL) + new Vector3(x, y, CloakBehindEyes);
            worn.SiblingIndex = body.ChildCount - 1;
        }
    }

    protected override void OnStart()
    {
        if (!maska) return;
        foreach (var body in Bodies)
        {
            // The cloak is the last child, and the mask the one before it.
            var mask = body.GetChild(body.ChildCount - 2);
            maska.dictionaryTransformMask.TryAdd(body.Parent!.Name, new(mask));
        }
    }

    private static Vector3 Eye(Transform body, string name) => body.FindDescendant(name)!.Position;
}
