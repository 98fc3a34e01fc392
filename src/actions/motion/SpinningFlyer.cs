using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Lets its object fly and spin across the screen from a random corner. The object is destroyed some time after it has left the screen.
/// </summary>
[AlsoNamed("SpinningFlyer")]
public class JD2_QZ_StrangeMovement : Script
{
    /// <summary>The start in the upper right corner. The starts in the other corners are its mirror images.</summary>
    private static readonly Vector3 Corner = new(1350, 585, 20);

    public Vector3 direction = new(1, 0.65f);
    public float speed = 300;

    /// <summary>This number times π gives the degrees by which the object turns in a second. With 50, it turns by 157 degrees.</summary>
    public float rotationSpeed = 50;

    /// <summary>How much the direction of the flight turns up or down in each frame.</summary>
    public float yDirectionDelta;
    public float destroyAfterInvisibleTimer = 3;

    /// <summary>A character consists of many pictures.</summary>
    private Renderer[] looks = [];
    private bool wasVisible;

    protected override void OnStart()
    {
        looks = GetComponentsInChildren<Renderer>();

        // The corners are numbered clockwise from 1 to 4, beginning at the bottom left.
        var corner = Rng.Range(1, 5);
        var side = corner <= 2 ? -1 : 1;
        var level = corner is 2 or 3 ? 1 : -1;
        Transform.Position = new(side * StartX(), level * Corner.y, Corner.z);
        direction = direction.Normalized;
        direction = new(-side * MathF.Abs(direction.x), -level * MathF.Abs(direction.y), 0);
        rotationSpeed = side * MathF.Abs(rotationSpeed);

        // A climbing object turns down and a diving object turns up. Only a horizontal flight keeps the sign that the scene has given.
        if (direction.y != 0) yDirectionDelta = level * MathF.Abs(yDirectionDelta);
    }

    protected override void OnUpdate()
    {
        var visible = Array.Exists(looks, static look => look && look.IsVisible);
        wasVisible |= visible;
        if (visible || !wasVisible) Fly();
        else if (destroyAfterInvisibleTimer <= 0) Destroy(SceneObject);
        else destroyAfterInvisibleTimer -= Time.Delta;
    }

    /// <summary>
    /// In a wide window, the corner lies in view. The object then starts farther out, so that it does not appear from nowhere.
    /// </summary>
    private float StartX()
    {
        if (looks.Length == 0 || !Camera.Main) return Corner.x;
        var outOfView = Camera.Main.HalfWidth + looks.Max(static look => look.Bounds.extents.x);
        return MathF.Max(Corner.x, outOfView);
    }

    private void Fly()
    {
        Transform.EulerAngles += new Vector3(0, 0, MathF.PI * rotationSpeed * Time.Delta);
        Transform.Position += direction * (speed * Time.Delta);
        direction = (direction + new Vector3(0, yDirectionDelta)).Normalized;
    }
}
