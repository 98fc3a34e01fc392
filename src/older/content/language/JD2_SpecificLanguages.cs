namespace Kelvo.ToolKit.Content;

/// <summary>The same languages, under the name that the second edition uses.</summary>
public enum JD2_SpecificLanguages { ru, de, fr, es, pt, it, uk }
