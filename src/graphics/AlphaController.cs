/*
 * After each frame's updates, compares the public alpha with the last one written and, when they
 * differ, overrides the colour on this renderer only.
 */
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Lets a clip fade a single object, although the object shares its material with others.</summary>
[YieldsName]
public sealed class AlphaController : Script
{
    private static readonly int ColorId = Shader.PropertyId("_Color");

    public float alpha = 1;

    private readonly MaterialValues values = new();
    /// <summary>
    /// No alpha from 0 to 1 is near -1, so the first update writes even an alpha of 1.
    /// </summary>
    private float writtenAlpha = -1;

    protected override void OnLateUpdate()
    {
        if (Mathf.Approximately(alpha, writtenAlpha)) return;
        var renderer = GetComponent<Renderer>();
        var material = renderer?.SharedMaterial;
        if (!renderer || !material || !material.Has(ColorId)) return;
        renderer.GetValues(values);
        // Stored only after the checks above, so a missing renderer or material means another try
        // next frame.
        writtenAlpha = alpha;
        values.SetColor(ColorId, material.GetColor(ColorId).WithAlpha(alpha));
        renderer.SetValues(values);
    }
}
