/*
 * Adds no members to its base class, so edits there apply here too.
 */
namespace Kelvo.ToolKit.Actions;

public sealed class JD3_QZ_StrangeMovement : JD2_QZ_StrangeMovement;
