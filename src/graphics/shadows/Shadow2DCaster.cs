using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Casts a shadow of its object and all children. To draw the shadow, the object itself is moved to where the shadow falls, and back again
/// afterwards.
/// </summary>
public sealed class Shadow2DCaster : Script
{
    /// <summary>
    /// A fade of 0 gives a full shadow, and a fade near 1 a very faint shadow. The shader leaves out objects with a negative fade.
    /// </summary>
    private const float NoShadow = -1;

    private static readonly int FadeId = Shader.PropertyId("_Shadow2D_Fade"), LettersId = Shader.PropertyId("_Shadow2D_Letters");
    private static readonly MaterialValues Values = new();

    public Shadow2DPlane? ShadowPlane;

    /// <summary>How far above the plane the object seems to be. At 0 there is no shadow.</summary>
    public float DistanceToPlane;

    private (Vector3 localPosition, Quaternion localRotation, Vector3 localScale)? ownPose;
    private (Vector3 worldPosition, float growth, float fade)? shadowPose;

    public bool CanCast => DistanceToPlane > 0 && IsActiveAndEnabled;

    public void SetShadowPlane(Shadow2DPlane? plane)
    {
        ShadowPlane?.RemoveCaster(this);
        ShadowPlane = plane;
        plane?.AddCaster(this);
    }

    /// <summary>
    /// Adds the shadow of this object to the box around all shadows of the plane. Returns false if the object casts no shadow, if its depth
    /// is not between <paramref name="nearest"/> and <paramref name="farthest"/>, or if the box is still empty.
    /// </summary>
    /// <param name="pointsInBox">A plane that needs no box passes a negative number, and the box is left alone.</param>
    public bool ShadowPossible(
        float nearest, float farthest, float planeZ, float alpha, Shadow2DManager manager, ref Bounds box, ref int pointsInBox,
        Matrix4 matrix)
    {
        shadowPose = null;
        if (!CanCast || Transform.Position.z <= nearest || Transform.Position.z >= farthest) return false;
        var needsBox = pointsInBox >= 0;
        if (!needsBox) return true;
        ToShadow(planeZ, alpha, manager);
        try { ObjectUtils.UpdateBounds(Transform, matrix, ref box, ref pointsInBox); }
        finally { FromShadow(reset: false); }
        var boxHasPoints = pointsInBox > 0;
        return boxHasPoints;
    }

    /// <summary>Computes where the shadow falls, unless that is known already.</summary>
    public void FindShadow(float planeZ, float alpha, Shadow2DManager manager) => shadowPose ??= Project(planeZ, alpha, manager);

    public void ToShadow(float planeZ, float alpha, Shadow2DManager manager)
    {
        if (ownPose != null) return;
        FindShadow(planeZ, alpha, manager);
        var (place, growth, fade) = shadowPose!.Value;
        ownPose = (Transform.LocalPosition, Transform.LocalRotation, Transform.LocalScale);
        Transform.Position = place;
        FaceCamera();
        // When a parent is in its shadow already, this object has grown with it.
        var growthLeft = growth / GrowthOfParent();
        Transform.LocalScale = (Transform.LocalScale * growthLeft) with { z = 0 };
        WriteFade(Transform, fade);
    }

    /// <param name="reset">Whether the place of the shadow has to be computed again next time.</param>
    public void FromShadow(bool reset)
    {
        if (ownPose is { } own)
        {
            Transform.LocalPosition = own.localPosition;
            Transform.LocalRotation = own.localRotation;
            Transform.LocalScale = own.localScale;
            // In its own place the object may lie at the depth of a plane, whose camera must not draw it there.
            WriteFade(Transform, NoShadow);
        }
        ownPose = null;
        if (reset) shadowPose = null;
    }

    protected override void OnStart() => ShadowPlane?.AddCaster(this);

    protected override void OnDestroy() => ShadowPlane?.RemoveCaster(this);

    /// <summary>
    /// A card that turns over would stick out of the thin shadow space. So it is turned to the camera, and made as narrow as it was seen.
    /// </summary>
    private void FaceCamera()
    {
        var right = Transform.TransformVector(Vector3.Right);
        var up = Transform.TransformVector(Vector3.Up);
        if (right.z == 0 && up.z == 0) return;
        Transform.EulerAngles = new(0, 0, Transform.EulerAngles.z);
        var width = SeenShare(right, Transform.TransformVector(Vector3.Right));
        var height = SeenShare(up, Transform.TransformVector(Vector3.Up));
        Transform.LocalScale = Vector3.Scale(Transform.LocalScale, new(width, height, 1));

        static float SeenShare(Vector3 tilted, Vector3 flat) => flat.SqrMagnitude > 0 ? Vector3.Dot(tilted, flat) / flat.SqrMagnitude : 1;
    }

    private float GrowthOfParent()
    {
        for (var above = Transform.Parent; above != null; above = above.Parent)
            if (above.GetComponent<Shadow2DCaster>() is { ownPose: not null, shadowPose: { } shadow }) return shadow.growth;
        return 1;
    }

    private static void WriteFade(Transform part, float fade)
    {
        if (part.GetComponent<Renderer>() is { } renderer)
        {
            Values.Clear();
            renderer.GetValues(Values);
            Values.SetFloat(FadeId, fade);
            if (renderer is RichTextBase) Values.SetFloat(LettersId, 1);
            renderer.SetValues(Values);
        }
        for (var i = 0; i < part.ChildCount; i++) WriteFade(part.GetChild(i), fade);
    }

    private (Vector3 worldPosition, float growth, float fade) Project(float planeZ, float alpha, Shadow2DManager manager)
    {
        var at = Transform.Position;
        var growth = 1f;
        var strength = alpha * MathF.Pow(2, -DistanceToPlane * manager.ShadowFading);
        var fade = Mathf.Clamp01(1 - strength);
        if (manager.LightObject)
        {
            var light = manager.LightObject.Position;
            var lightHeight = planeZ - light.z;

            // Only a light above the object can throw its shadow onto the plane.
            var isUnderLight = lightHeight > DistanceToPlane;
            if (isUnderLight)
            {
                growth = lightHeight / (lightHeight - DistanceToPlane);
                at = light + (at - light) * growth;
            }
            else fade = NoShadow;
        }
        else at += (Vector3)manager.ShadowShifting * DistanceToPlane;

        // The camera of the plane sees only the shadow space, so the flat shadow is put into the middle of this space.
        return (at with { z = planeZ + manager.ShadowSpaceDepth / 2 }, growth, fade);
    }
}
