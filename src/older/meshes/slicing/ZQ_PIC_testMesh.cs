using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>
/// Lets a developer try out cuts. The lines appear on the object at the start. <see cref="createPizza"/> makes one pizza for each stage of
/// the cutting, and puts these pizzas side by side.
/// </summary>
public sealed class ZQ_PIC_testMesh : Script
{
    /// <summary>Has no effect.</summary>
    public Vector2[] uv = [];

    public float angle0;
    public int num;
    public Vector2 size;
    public Material? mat0, matRed, mat;

    public void createPizza()
    {
        mat = GetComponent<Renderer>()?.SharedMaterial;
        for (var k = 0; k < num; k++)
        {
            var rest = RestAfter(k);
            rest.Transform.Position = new(500 * k, 0);
            for (var i = 0; i <= k; i++)
                Sector("Sector " + i, from: i, to: i + 1, notch: 5).Transform.SetParent(rest.Transform, keepWorld: false);
        }
    }

    protected override void OnStart()
    {
        for (var i = 0; i < num; i++)
        {
            var line = DottedCuts.Line(SceneObject, size, AngleOf(i), dotSize: new(64, 64));
            line.GetComponent<Renderer>()!.SharedMaterial = i == 0 ? matRed : mat0;
        }
    }

    /// <summary>
    /// Makes the part of the pizza that is left after the sectors from 0 to <paramref name="k"/> were cut off. After the last sector, this
    /// is an empty object.
    /// </summary>
    private SceneObject RestAfter(int k)
    {
        var name = "Pizza " + k;
        // The last sector ends where the first begins, so the rest always ends at line 0.
        return k == num - 1 ? new SceneObject(name) : Sector(name, from: k + 1, to: 0, notch: 0);
    }

    private float AngleOf(int line) => angle0 + line * 360f / num;

    /// <summary>The notch moves the tip of the sector away from the middle of the pizza.</summary>
    private SceneObject Sector(string name, int from, int to, float notch)
    {
        var sector = DottedCuts.Sector(name, size, AngleOf(from), AngleOf(to), notch);
        sector.GetComponent<Renderer>()!.SharedMaterial = mat;
        return sector;
    }
}
