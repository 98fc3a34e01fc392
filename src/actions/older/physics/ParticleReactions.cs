using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Does nothing. Old scenes may still contain this drain for particles.</summary>
public sealed class Dirka : Script
{
    public SceneObject? PS;
}

/// <summary>Shows the splash, the first child of its object, when particles hit something with a 3D box collider.</summary>
public sealed class Brizgi : Script
{
    private void OnParticleHit(SceneObject other)
    {
        if (other.GetComponent<BoxCollider>() && Transform.ChildCount > 0) Transform.GetChild(0).SceneObject.SetActive(true);
    }
}
