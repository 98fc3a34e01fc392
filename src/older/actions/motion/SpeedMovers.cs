namespace Kelvo.ToolKit.Actions;

public sealed class JD2_QZ_MoveToBySpeed : QZ_MoveToBySpeed;

public sealed class JD3_QZ_MoveToBySpeed : QZ_MoveToBySpeed;
