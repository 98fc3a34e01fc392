using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Tints one object, not its children; white is no tint.</summary>
public sealed class SetColor : ObjectRepeatAction
{
    public OwnerVar obj = new();
    public Var<Color> color = Color.White;

    protected override OwnerVar Named => obj;

    protected override void Work()
    {
        if (Looks.MeshOf(Target) is { } renderer && renderer.HasColor()) renderer.Tint(color.Value);
    }
}

/// <summary>Sets the colour of a caption's letters.</summary>
public sealed class ZJ_SetRichTextColor : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<Color> color = new();

    protected override void Work()
    {
        if (sceneObject.Get<RichTextBase>() is { } caption) caption.Color = color.Or(caption.Color);
        else if (sceneObject.Value) Log.Warning($"{sceneObject} has no rich-text component");
    }
}

/// <summary>Sets the tint of a shared material to grey. The tint changes on every object that uses the material.</summary>
public sealed class ChangeMainColor : InstantAction
{
    public Var<Material?> mat = new();

    protected override void Work()
    {
        foreach (var shown in mat.Value?.WithCopies ?? []) shown.SetColor("_ColorTint", Color.Gray);
    }
}

/// <summary>Turns the hue of one object that has an HSV shader; 1 is the full circle.</summary>
public sealed class QV_SetHSV : InstantAction
{
    public Var<SceneObject?> go = new();
    public Var<float> H = new();

    protected override void Work()
    {
        if (Looks.MeshOf(go.Value) is { } renderer && renderer.HasShader("HSV")) renderer.Material!.SetFloat("_H", H.Value);
    }
}

/// <summary>
/// Reads an object's or image's colour and its four channels. The action never finishes, so only an event leads out of its state.
/// </summary>
public sealed class JZ_GetColor : MachineAction
{
    public OwnerVar GO = new();
    public Var<float> R = new(), G = new(), B = new(), A = new();
    public Var<Color> ColorVariable = new();

    public override void Enter()
    {
        var renderer = Looks.RendererOf(GO.Value);
        var color = renderer?.MainColor() ?? Color.Clear;
        if (renderer is Image image && image.HasColor()) color = image.Color;
        ColorVariable.Value = color;
        R.Value = color.r;
        G.Value = color.g;
        B.Value = color.b;
        A.Value = color.a;
    }
}

/// <summary>Reads the main colour of an object's material. An interface image leaves the stored colour as it is.</summary>
public sealed class WJ_GetColor : RepeatableAction
{
    public OwnerVar sceneObject = new();
    public Var<Color> color = Color.Black;

    protected override void Work()
    {
        if (Looks.RendererOf(sceneObject.Value) is { } renderer and not Image && renderer.MainColor() is { } found) color.Value = found;
    }
}

/// <summary>Splits a colour into its four channels.</summary>
public sealed class WJ_ConvertColorToFloat : InstantAction
{
    public Var<Color> Color = new();
    public Var<float> R = new(), G = new(), B = new(), A = new();

    protected override void Work()
    {
        R.Value = Color.Value.r;
        G.Value = Color.Value.g;
        B.Value = Color.Value.b;
        A.Value = Color.Value.a;
    }
}

/// <summary>Tells whether two colours are the same.</summary>
public sealed class ZJ_ColorCompare : RepeatableAction
{
    public Var<Color> colFirst = new(), colSecond = new();
    public string? equalEvent, notEqualEvent;
    public Var<bool> storeResult = new();

    protected override void Work()
    {
        var areEqual = colFirst.Value == colSecond.Value;
        storeResult.Value = areEqual;
        Send(areEqual ? equalEvent : notEqualEvent);
    }
}
