using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Fades all meshes of a letter to one colour. Every mesh starts from the colour of the first mesh. The fade continues when the state is
/// left.
/// </summary>
[AlsoNamed("FadeLetterColour")]
public sealed class QX_CSF_LetterMaterial : CheckedAction
{
    public OwnerVar go = new();

    /// <summary>Without a value the meshes keep their colours.</summary>
    public Var<Color> color = new();
    public Texture? texture;
    public Var<float> timeToChangeColor = 0f;
    public Var<bool> waitEndChangeColor = false;
    public bool debugLog;

    private Routine? fade;

    protected override bool Logs => debugLog;
    protected override bool GoesOn => waitEndChangeColor.Value && fade is { Done: false };

    public override void Update()
    {
        if (!GoesOn) Finish();
    }

    protected override void Work()
    {
        var letter = go.Value;
        Material[] childMaterials = letter ? [.. letter.ShownParts<MeshRenderer>().Select(each => each.Material).OfType<Material>()] : [];
        Require(childMaterials.Length > 0, "Объект не содержит Materials");
        if (texture)
            foreach (var material in childMaterials) material.MainTexture = texture;
        if (color.Bound)
            fade = StartRoutineFor(letter!, Fade(childMaterials, childMaterials[0].Color, color.Value, timeToChangeColor.Value));
    }

    /// <summary>The colours are Color32 and not Color, so the fade goes in steps of 1/255, for old scenes.</summary>
    private static IEnumerator Fade(Material[] materials, Color32 startColor, Color32 endColor, float seconds)
    {
        for (var passed = 0f; passed < seconds; passed += Time.Delta)
        {
            Paint(materials, Color32.Lerp(startColor, endColor, passed / seconds));
            yield return null;
        }
        Paint(materials, endColor);
    }

    private static void Paint(Material[] materials, Color color)
    {
        foreach (var material in materials) material.Color = color;
    }
}

/// <summary>Changes those settings of a particle effect that the graph gives.</summary>
[AlsoNamed("ChangeParticles")]
public sealed class QX_CSF_ParticleChnageColor : CheckedAction
{
    public enum Space { Local, World, Custom }

    public Var<Color> color = new();
    public OwnerVar goWithPartSystem = new();

    /// <summary>When given, the particles rise from this object's mesh.</summary>
    public OwnerVar goWithMesh = new();
    public Var<bool> emissionEnable = new();
    public Var<Vector3> constantForce = new();

    /// <summary>Particle effects know no custom space: <see cref="Space.Custom"/> acts like <see cref="Space.Local"/>.</summary>
    public Space spaceForForce;
    public bool debugLog;

    protected override bool Logs => debugLog;

    protected override void Work()
    {
        var effect = Needed(goWithPartSystem.Get<Particles>(), "Система частиц не найдена");
        if (color.Bound) effect.StartColor = color.Value;
        if (goWithMesh.Other is { Bound: true })
        {
            var shape = Needed(goWithMesh.Get<MeshRenderer>(), "У объекта goWithMesh нет MeshRenderer");
            effect.EmitFrom = shape;
        }
        if (emissionEnable.Bound) effect.Emits = emissionEnable.Value;
        if (!constantForce.Bound || !effect.UsesForce) return;
        effect.ForceSpace = spaceForForce == Space.World ? ForceSpace.World : ForceSpace.Local;
        effect.Force = constantForce.Value;
    }
}
