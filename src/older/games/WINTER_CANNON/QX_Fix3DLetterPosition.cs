using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>An author's aid: stores the middles of the meshes of two letters, and logs the name of its own object on a press.</summary>
public sealed class QX_Fix3DLetterPosition : Script
{
    public SceneObject? etalon, test;
    public List<SceneObject> otherLetter = [];
    public Vector3 etalonBoundsCenter, testBoundsCenter;

    public void FixLetterPosition()
    {
        etalonBoundsCenter = MiddleOf(etalon);
        testBoundsCenter = MiddleOf(test);
    }

    private static Vector3 MiddleOf(SceneObject? letter) => letter?.GetComponent<MeshFilter>()?.SharedMesh?.Bounds.center ?? default;

    private void OnMouseDownMT() => EngineConsole.Log(SceneObject.Name);
}
