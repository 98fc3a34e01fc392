/*
 * Names four screen shapes, widest first.
 */
namespace Kelvo.ToolKit.Content;

/// <summary>
/// Numbers follow this order, so casting to Aspect gives another shape.
/// </summary>
public enum Aspects { aspect18x9, aspect16x9, aspect3x2, aspect4x3 }
