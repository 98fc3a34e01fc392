namespace Kelvo.ToolKit.Content;

/// <summary>
/// The names of a character's objects. The groups in the character's drawing have the same names. Some are Russian: GOLOVA is the head,
/// GLAZ an eye, and ROT the mouth.
/// </summary>
public static class Rig
{
    public const string Head = "GOLOVA", Leaves = "LEAVES", Shadow = "SHADOW";
    public const string ArmL = "ARM_L", ArmR = "ARM_R", LegL = "LEG_L", LegR = "LEG_R";
    public const string Face = "FACE", Mouth = "ROT_CONTROL", MouthPicture = "ROT_1";
    public const string EyeL = "GLAZ_L_CONTROL", EyeR = "GLAZ_R_CONTROL", PupilL = "PUPIL_L", PupilR = "PUPIL_R";
    public const string CheekL = "CHEEK_L_CONTROL", CheekR = "CHEEK_R_CONTROL";

    // Only animals have these.
    public const string AnimalRoot = "PERS", AnimalBody = "BODY_CONTROL", Torso = "TORSO", Tail = "TAIL";

    // An animal's Neck holds the HeadGroup, and the HeadGroup holds the Head and all that lies on it.
    public const string Neck = "HEAD_CONTROL", HeadGroup = "HEAD";

    /// <summary>The height of the soles, measured from the character's root.</summary>
    public const float Ground = -250;

    /// <summary>The groups of a drawing that become pictures of their own.</summary>
    public static readonly string[] Parts =
        [Shadow, Tail, LegL, LegR, ArmL, ArmR, Torso, Leaves, Head, EyeL, EyeR, PupilL, PupilR, CheekL, CheekR, Mouth];
}
