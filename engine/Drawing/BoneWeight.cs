namespace Kelvo.Engine;

/// <summary>The four bones that move a vertex. A bone with a greater weight moves the vertex more.</summary>
public struct BoneWeight(int bone0, float weight0, int bone1 = 0, float weight1 = 0, int bone2 = 0, float weight2 = 0, int bone3 = 0,
    float weight3 = 0)
{
    public int bone0 = bone0, bone1 = bone1, bone2 = bone2, bone3 = bone3;
    public float weight0 = weight0, weight1 = weight1, weight2 = weight2, weight3 = weight3;
}
