using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Gives a jar's label and glaze a random colour. A colour is not drawn again until all six have been drawn.</summary>
[AlsoNamed("PaintJar")]
public sealed class QV_FOCOL_CustomSetHSV : InstantAction
{
    public Var<SceneObject?> etiketka = new(), glazur = new();

    /// <summary>The indexes of the colours that have been drawn, one digit each.</summary>
    private string indexString = "";

    protected override void Work()
    {
        if (indexString.Length == JarColour.All.Length) indexString = "";
        var index = Draws.Number(0, JarColour.All.Length, each => !indexString.Contains($"{each}"));
        var hue = JarColour.All[index].Hue;
        JarColour.Paint(etiketka.Value, hue);
        // Paint also notes the colour on the material. No action reads the colour of a glaze, so the glaze only gets the hue.
        JarColour.MaterialOf(glazur.Value)?.SetFloat(JarColour.HueProperty, hue);
        indexString += index;
    }
}

/// <summary>
/// Paints an object in the hue of another object. If the hue is one of the six colours, the painted object also gets the tag of this
/// colour.
/// </summary>
[AlsoNamed("CopyColour")]
public sealed class QV_FOCOL_GetSetHSV : InstantAction
{
    public Var<SceneObject?> from = new(), to = new();

    protected override void Work()
    {
        if (JarColour.MaterialOf(from.Value) is not { } source || to.Value is not { } painted) return;
        JarColour.Paint(painted, source.GetFloat(JarColour.HueProperty));
        if (JarColour.Of(painted) is { } colour) painted.Tag = colour.Tag;
    }
}

/// <summary>Branches on whether two objects were painted in the same colour. Two objects that were never painted count as equal.</summary>
[AlsoNamed("CompareColours")]
public sealed class QV_FOCOL_CompareMaterialTag : InstantAction
{
    public Var<SceneObject?> go1 = new(), go2 = new();
    public string? equal, noEqual;

    protected override void Work() => Send(JarColour.TextOn(go1.Value) == JarColour.TextOn(go2.Value) ? equal : noEqual);
}

/// <summary>
/// Sets the tag to the gender "HE" if the language has no genders, because then each colour name has only one form. The action never
/// finishes: graphs leave the state by an event.
/// </summary>
[AlsoNamed("FitGenderToLanguage")]
public sealed class QV_FOCOL_ColorNameLang : MachineAction
{
    public Var<string> tag = new();

    /// <summary>Without a value, it is the app's language.</summary>
    public Var<string> language = new();

    public override void Enter()
    {
        var hasGenders = Enum.GetNames<SpecificLanguages>().Contains(language.Or(GameLanguage.Name));
        if (!hasGenders) tag.Value = "HE";
    }
}

/// <summary>
/// Changes the colour of a painted object a little, by the <see cref="JarColour.Correction"/> of the colour. Only the renderer's values
/// change: other objects copy the plain hue from the material, so the material keeps it.
/// </summary>
public sealed class TouchUpColour : InstantAction
{
    public OwnerVar target = new();

    /// <summary>Gets the id of a random food that has the object's colour.</summary>
    public Var<string> storeFood = new();

    protected override void Work()
    {
        if (JarColour.Of(target.Value) is not { } colour) return;
        var look = new MaterialValues();
        look.SetFloat(JarColour.HueProperty, colour.Hue + colour.Correction.x);
        look.SetFloat("_S", colour.Correction.y);
        look.SetFloat("_V", colour.Correction.z);
        target.Get<Renderer>()?.SetValues(look);
        storeFood.Value = Rng.Pick(colour.Foods);
    }
}

/// <summary>Moves an object's texture along by one step.</summary>
[AlsoNamed("ShiftTexture")]
public sealed class ZJ_FOCOL_Tile : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<float> speed = 0.01f;

    protected override void Work()
    {
        if (sceneObject.Get<MeshRenderer>()?.Material is { } material) material.MainTextureOffset -= new Vector2(0, speed.Value);
    }
}
