using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.HintHand;

public delegate void ArraySystem(ArrayVar? points);

/// <summary>Gives new target points to all adaptive hands that are running. Hands that start later do not get these points.</summary>
public sealed class QY_Set_Help_Array : InstantAction
{
    public ArrayVar<Vector3> ArrayTargetPos = new();

    static QY_Set_Help_Array() => Statics.OnReset(() => ChangArray = null);

    public static event ArraySystem? ChangArray;

    public static void SetArray(ArrayVar? points) => ChangArray?.Invoke(points);

    protected override void Work() => SetArray(ArrayTargetPos);
}
