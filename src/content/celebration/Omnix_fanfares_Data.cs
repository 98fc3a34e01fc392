using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>The variants of the celebration.</summary>
[AlsoNamed("CelebrationVariants")]
public sealed class Omnix_fanfares_Data : DataAsset
{
    public enum TypeLoad { AssetBundle, Templates }

    public enum TypeMove { downToUp, upToDown, leftOrRight, centerDownForUp }

    /// <summary>Has no effect: the game reads no file from this path.</summary>
    public const string PATH = "Assets/StreamingAssets/Omnix_fanfare_options.json";

    public TypeLoad loadUse;
    public string nameAssetBandl = "fanfare";
    public AudioClip[] soundsWin = [];

    /// <summary>The distance from the camera to the celebration. The flying things are a little farther away.</summary>
    public float posZ = 10;
    public List<Fanfare> fanfareList = [];

    /// <summary>A picture in the middle of the view, shown with every variant. It is drawn for a view that is 1536 units high.</summary>
    public SceneObject? opening;

    public struct GoAndSound
    {
        public SceneObject? fanfareGO;
        public AudioClip? sound;
    }

    public struct NameAndAssetBundle
    {
        public string name;
    }

    public sealed class Fanfare
    {
        /// <summary>The things that are launched in turn.</summary>
        public GoAndSound[] fanfares = [];

        /// <summary>The names of the same things in the bundle.</summary>
        public NameAndAssetBundle[] assets = [];
        public int countFanfares = 50;

        /// <summary>Turns the top of each thing to its target.</summary>
        public bool rotateFanfare;

        /// <summary>
        /// Two successive things should start at least this far apart. For comparison: a view is usually 1536 units high.
        /// </summary>
        public float distanse = 200;

        /// <summary>Seconds between launches.</summary>
        public float time = 0.25f;
        public TypeMove directionMove;

        /// <summary>
        /// The things start and end on the sides of a rectangle around the middle of the view. The rectangle is verticalCoef times as high
        /// and hotizontalCoef times as wide as the view.
        /// </summary>
        public float verticalCoef = 1, hotizontalCoef = 1;

        /// <summary>The seconds of flight. Chance makes a flight longer: a timeMoveRC of 0.5 means by up to half.</summary>
        public float timeMove = 5, timeMoveRC = 0.5f;

        /// <summary>The scale. Chance makes a thing larger: a scaleRC of 0.5 means by up to half.</summary>
        public Vector3 scale = Vector3.One;
        public float scaleRC;
    }
}
