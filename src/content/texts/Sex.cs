namespace JollyDishes;

/// <summary>The grammatical gender of a name.</summary>
public enum Sex { HE, SHE, IT }
