using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>The base of components that carry a thing. In spite of its name it is a class.</summary>
public class IMover : Script
{
    public virtual void Move() { }
    public virtual void Move(Vector3 target, float time, AudioClip? sound, bool rotate) { }
    public virtual void StopRoutine() { }
}

/// <summary>Carries a thing of the celebration across the view, and removes it when it arrives.</summary>
public sealed class Omnix_fanfares_move : IMover
{
    public Vector3 vec3FinishMove;
    public float timeMove;

    /// <summary>When this is on, the thing stands still for good. Even another call of Move does not start it again.</summary>
    public bool stopRoutine;

    private Vector3? start;
    private float share;
    private bool turns;

    public override void Move()
    {
        start = Transform.Position;
        share = 0;
    }

    public override void Move(Vector3 target, float time, AudioClip? sound, bool rotate)
    {
        vec3FinishMove = target;
        timeMove = time;
        GetComponent<Omnix_fanfares_explosion>()?.sound = sound;
        turns = rotate;
        if (turns) Rotate();
        Move();
    }

    /// <summary>Flies from the present place to another target. The time of the arrival stays the same.</summary>
    public void Redirect(Vector3 target)
    {
        vec3FinishMove = target;
        timeMove *= 1 - share;
        if (turns) Rotate();
        Move();
    }

    /// <summary>Turns the thing so that its top points to the target.</summary>
    public void Rotate()
    {
        var way = vec3FinishMove - Transform.Position;
        Transform.Rotation = Quaternion.Euler(0, 0, MathF.Atan2(-way.x, way.y) * Mathf.Rad2Deg);
    }

    public override void StopRoutine() => stopRoutine = true;

    protected override void OnUpdate()
    {
        if (start is not { } from || stopRoutine) return;
        var hasArrived = share >= 1;
        if (hasArrived)
        {
            Destroy(SceneObject);
            return;
        }
        share = timeMove > 0 ? share + Time.Delta / timeMove : 1;
        Transform.Position = Vector3.Lerp(from, vec3FinishMove, share);
    }
}
