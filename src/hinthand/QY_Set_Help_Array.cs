using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.HintHand;

public delegate void ArraySystem(ArrayVar? points);

/// <summary>Hands new target points to the adaptive hands that are running; nothing is kept for one that comes later.</summary>
public sealed class QY_Set_Help_Array : InstantAction
{
    public ArrayVar<Vector3> ArrayTargetPos = new();

    static QY_Set_Help_Array() => Statics.OnReset(() => ChangArray = null);

    public static event ArraySystem? ChangArray;

    public static void SetArray(ArrayVar? points) => ChangArray?.Invoke(points);

    protected override void Work() => SetArray(ArrayTargetPos);
}
