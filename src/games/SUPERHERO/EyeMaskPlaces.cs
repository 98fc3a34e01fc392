using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>Where the eye mask sits on the body of each food.</summary>
[AlsoNamed("EyeMaskPlaces")]
public sealed class QY_MASK_DATA : DataAsset
{
    public const string PathSave = "Assets/StreamingAssets/QY_Mask_options.json";

    public SerialisableMaskContainer dictionaryTransformMask = [];

    /// <summary>For authors: writes the records to a file below a project's folder.</summary>
    public void Save(string folder) => Folders.Replace(Path.Combine(folder, PathSave), RecordJson.Write(this));

    public void Load(string folder)
    {
        var file = Path.Combine(folder, PathSave);
        if (File.Exists(file)) RecordJson.ReadInto(File.ReadAllText(file), this);
    }

    public sealed class SerialisableMaskContainer : SerializableDictionaryBase<string, MaskTransform>;

    public struct MaskTransform()
    {
        public Vector3 positionMask, rotationMask, scaleMask = Vector3.One;

        public MaskTransform(Transform mask) : this()
        {
            positionMask = mask.LocalPosition;
            rotationMask = mask.LocalEulerAngles;
            scaleMask = mask.LocalScale;
        }
    }
}
