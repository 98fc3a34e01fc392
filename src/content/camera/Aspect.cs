namespace Kelvo.ToolKit.Content;

/// <summary>The screen shapes that scenes are adapted to.</summary>
public enum Aspect { _3on2, _4on3, _16on10, _16on9, _18on9, IphoneX, DEFAULT }
