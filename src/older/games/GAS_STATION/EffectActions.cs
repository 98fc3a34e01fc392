using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Chooses at random the mesh from which an object's particles rise.</summary>
public sealed class QY_GAS_MeshInParticles : InstantAction
{
    public Var<SceneObject?> go = new();
    public Mesh[] meshs = [];

    protected override void Work()
    {
        if (meshs.Length == 0) return;
        var mesh = Rng.Pick(meshs);
        Log.Info(mesh.Name);
        go.Value?.GetComponent<Particles>()?.EmitMesh = mesh;
    }
}

/// <summary>Mutes or unmutes a sound, for good or for as long as the state lasts.</summary>
public sealed class QY_GSS_MuteMainSound : MachineAction
{
    public Var<SceneObject?> soundGO = new();
    public Var<bool> mute = true, waitEnd = false;

    private AudioSource? source;
    private bool before;

    public override void Enter()
    {
        source = soundGO.Value?.GetComponent<AudioSource>();
        if (source)
        {
            before = source.Mute;
            source.Mute = mute.Value;
        }
        if (!source || !waitEnd.Value) Finish();
    }

    public override void Exit()
    {
        if (waitEnd.Value && source) source.Mute = before;
    }
}
