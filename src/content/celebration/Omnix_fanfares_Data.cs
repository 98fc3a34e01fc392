using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>The variants of the celebration.</summary>
public sealed class Omnix_fanfares_Data : DataAsset
{
    public enum TypeLoad { AssetBundle, Templates }

    public enum TypeMove { downToUp, upToDown, leftOrRight, centerDownForUp }

    public const string PATH = "Assets/StreamingAssets/Omnix_fanfare_options.json";

    public TypeLoad loadUse;
    public string nameAssetBandl = "fanfare";
    public AudioClip[] soundsWin = [];

    /// <summary>The things fly at least this far from the camera.</summary>
    public float posZ = 10;
    public List<Fanfare> fanfareList = [];

    /// <summary>Shown in the middle of the view while any variant plays; drawn for a view 1536 units high.</summary>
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

        /// <summary>The things again, by their names in the bundle.</summary>
        public NameAndAssetBundle[] assets = [];
        public int countFanfares = 50;

        /// <summary>Turns each one's top to where it flies.</summary>
        public bool rotateFanfare;

        /// <summary>The least distance between one start point and the next.</summary>
        public float distanse = 200;

        /// <summary>Seconds between launches.</summary>
        public float time = 0.25f;
        public TypeMove directionMove;

        /// <summary>The launch lines, in half heights and half widths of the view.</summary>
        public float verticalCoef = 1, hotizontalCoef = 1;

        /// <summary>Seconds of flight, and the share by which chance may add to them.</summary>
        public float timeMove = 5, timeMoveRC = 0.5f;
        public Vector3 scale = Vector3.One;
        public float scaleRC;
    }
}
