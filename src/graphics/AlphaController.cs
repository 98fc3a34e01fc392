using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Lets a clip fade a single object, although the object shares its material with others.</summary>
[YieldsName]
public sealed class AlphaController : Script
{
    private static readonly int ColorId = Shader.PropertyId("_Color");

    public float alpha = 1;

    private readonly MaterialValues values = new();
    private float writtenAlpha = -1;

    protected override void OnLateUpdate()
    {
        if (Mathf.Approximately(alpha, writtenAlpha)) return;
        var renderer = GetComponent<Renderer>();
        // A caption gets its material when it is first asked for it, or else when it is drawn, which would be too late.
        var material = renderer is RichTextBase caption ? caption.SharedFontMaterial : renderer?.SharedMaterial;
        if (!renderer || !material || !material.Has(ColorId)) return;
        renderer.GetValues(values);
        writtenAlpha = alpha;
        values.SetColor(ColorId, material.GetColor(ColorId).WithAlpha(alpha));
        renderer.SetValues(values);
    }
}
