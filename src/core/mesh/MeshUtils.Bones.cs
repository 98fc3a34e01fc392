using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

// Up to four bones move a vertex. Their slots have the numbers 0 to 3. Any other slot reads as bone -1 with weight 0, and setting it
// changes nothing.
public static partial class MeshUtils
{
    private const int Slots = 4;

    public static int GetIndex(BoneWeight bw, int i) => i switch
    {
        0 => bw.bone0,
        1 => bw.bone1,
        2 => bw.bone2,
        3 => bw.bone3,
        _ => -1,
    };

    public static float GetWeight(BoneWeight bw, int i) => i switch
    {
        0 => bw.weight0,
        1 => bw.weight1,
        2 => bw.weight2,
        3 => bw.weight3,
        _ => 0,
    };

    public static void Get(BoneWeight bw, int i, out int bone, out float weight)
    {
        bone = GetIndex(bw, i);
        weight = GetWeight(bw, i);
    }

    public static BoneWeight SetIndex(BoneWeight bw, int i, int value) => i switch
    {
        0 => bw with { bone0 = value },
        1 => bw with { bone1 = value },
        2 => bw with { bone2 = value },
        3 => bw with { bone3 = value },
        _ => bw,
    };

    public static BoneWeight SetWeight(BoneWeight bw, int i, float value) => i switch
    {
        0 => bw with { weight0 = value },
        1 => bw with { weight1 = value },
        2 => bw with { weight2 = value },
        3 => bw with { weight3 = value },
        _ => bw,
    };

    public static BoneWeight Set(BoneWeight bw, int i, int bone, float weight) => SetWeight(SetIndex(bw, i, bone), i, weight);

    public static float SumWeight(BoneWeight bw) => bw.weight0 + bw.weight1 + bw.weight2 + bw.weight3;

    /// <summary>Scales the weights so that their sum is 1. Weights that are all 0 stay so.</summary>
    public static BoneWeight Normalized(BoneWeight bw)
    {
        var sum = SumWeight(bw);
        if (sum == 0) return bw;
        for (var i = 0; i < Slots; i++) bw = SetWeight(bw, i, GetWeight(bw, i) / sum);
        return bw;
    }
}
