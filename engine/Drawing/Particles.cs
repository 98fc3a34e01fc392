namespace Kelvo.Engine;

/// <summary>
/// Emits many small pictures along the object's forward axis. When a particle hits a collider, the effect's object and the object that
/// was hit both get the message "OnParticleHit", each with the other object.
/// </summary>
public sealed class Particles : Renderer
{
    private const int MostAtOnce = 5000;

    private static readonly Matrix4 Unmoved = Matrix4.Identity;
    private static Material? plain;

    private readonly ParticleMesh mesh = new();
    private Particle[] items = new Particle[16];
    private int count;
    private float time;

    /// <summary>The number of particles still to emit. A rest below 1 waits for the next frame.</summary>
    private float due;
    private bool paused, burstDue;

    public Particles() => SharedMaterial = plain ??= new("KelvoUber/RGBA/TVC/Blend: Alpha") { Name = "particles" };

    /// <summary>With this on, the effect plays whenever its object or the component is switched on.</summary>
    public bool PlayOnEnable { get; set; } = true;

    /// <summary>The effect emits for this many seconds. Then it starts anew if it loops, and stops otherwise.</summary>
    public float Duration { get; set; } = 5;
    public bool Loop { get; set; } = true;

    /// <summary>While this is false the effect emits nothing by itself. Particles that exist keep flying.</summary>
    public bool Emits { get; set; } = true;

    /// <summary>The number of new particles in a second.</summary>
    public float Rate { get; set; } = 10;

    /// <summary>The number of particles that come at once when the effect or a new loop starts.</summary>
    public int Burst { get; set; }
    public float Lifetime { get; set; } = 5;
    public float StartSize { get; set; } = 50;
    public float StartSpeed { get; set; } = 200;
    public Color StartColor { get; set; } = Color.White;

    /// <summary>The angle about z in degrees.</summary>
    public float StartRotation { get; set; }

    /// <summary>Particles turn by this many degrees in a second.</summary>
    public float Spin { get; set; }

    /// <summary>The greatest angle in degrees between a particle's direction and the forward axis.</summary>
    public float Spread { get; set; }

    /// <summary>
    /// The share by which size, speed and lifetime of a particle may differ from the set values. The start rotation differs by up to this
    /// share of 180 degrees.
    /// </summary>
    public float Variety { get; set; }

    /// <summary>A factor for the size of a particle, from its beginning at 0 to its end at 1.</summary>
    public Curve? SizeOverLife { get; set; }

    /// <summary>In the course of its life a particle changes from the first of these colours to the last.</summary>
    public List<Color> ColorsOverLife { get; set; } = [];

    /// <summary>All particles move by this velocity in addition to their own.</summary>
    public Vector3 VelocityOverLife { get; set; }
    public Vector3 Force { get; set; }
    public ForceSpace ForceSpace { get; set; }
    public bool UsesForce { get; set; } = true;

    /// <summary>When this is true, particles do not move along with the object.</summary>
    public bool InWorldSpace { get; set; }

    /// <summary>When this is true, the effect runs on while the game is paused.</summary>
    public bool UnscaledTime { get; set; }

    /// <summary>Particles start on the surface of this renderer's mesh.</summary>
    public MeshRenderer? EmitFrom { get; set; }

    /// <summary>
    /// Without <see cref="EmitFrom"/>, particles start on the surface of this mesh, as if the mesh lay on the effect's object.
    /// Without either mesh they start at the origin of the object.
    /// </summary>
    public Mesh? EmitMesh { get; set; }

    /// <summary>When this is true, particles hit colliders. Depth does not count.</summary>
    public bool Hits { get; set; }
    public int HitLayers { get; set; } = -1;
    public bool EndsOnHit { get; set; } = true;

    [Authored]
    public Texture? Picture
    {
        get => SharedMaterial?.MainTexture;
        set
        {
            if (value == Picture) return;
            // Particles may be much smaller than the picture. Without mipmaps single dark pixels of the picture would then stand out. Other
            // textures keep their own setting, because code may have chosen it.
            if (value is VectorTexture) value.MipMaps = true;
            SharedMaterial = new(SharedMaterial ?? plain!) { Name = value?.Name ?? "particles", MainTexture = value };
        }
    }

    /// <summary>This is true from a call of <see cref="Play"/> until the effect stops.</summary>
    [NotCopied] public bool Playing { get; private set; }
    public bool Paused => paused;

    /// <summary>This is true while the effect still emits or has particles. Effects on children do not count.</summary>
    public bool IsAlive => Playing || count > 0;
    public int Count => count;

    /// <summary>Starts the effect, or continues it after a pause. Effects on children play too.</summary>
    public void Play()
    {
        EachBelow(static p => p.Play());
        if (!Playing)
        {
            time = 0;
            due = 0;
            burstDue = true;
        }
        Playing = true;
        paused = false;
    }

    /// <summary>Stops emitting, also on children. Particles that exist keep flying, unless <paramref name="clear"/> removes them.</summary>
    public void Stop(bool clear = false)
    {
        EachBelow(p => p.Stop(clear));
        Playing = false;
        paused = false;
        if (clear) count = 0;
    }

    /// <summary>Holds all particles still until the effect is played or stopped. Effects on children pause too.</summary>
    public void Pause()
    {
        EachBelow(static p => p.Pause());
        // An effect at rest is not paused, because particles that Emit makes later must fly at once.
        paused = IsAlive;
    }

    /// <summary>Removes all particles of this effect. Effects on children keep theirs.</summary>
    public void Clear() => count = 0;

    public void Emit(int number)
    {
        for (var i = 0; i < number; i++) Emit(new EmitValues());
    }

    public void Emit(in EmitValues values)
    {
        if (count >= MostAtOnce) return;
        if (count == items.Length) Array.Resize(ref items, count * 2);
        var (place, direction) = PickStart();
        items[count++] = new()
        {
            position = values.position ?? place,
            velocity = values.velocity ?? direction * Varied(StartSpeed),
            rotation = values.rotation ?? StartRotation + Variety * Rng.Range(-180f, 180f),
            startSize = values.size ?? Varied(StartSize),
            // The age is divided by the lifetime, so the lifetime must not be 0.
            lifetime = MathF.Max(values.lifetime ?? Varied(Lifetime), 0.001f),
            startColor = values.color ?? StartColor,
        };
    }

    /// <summary>Copies particles into the span, and returns the number of copied ones.</summary>
    public int GetParticles(Span<Particle> into)
    {
        var number = Math.Min(count, into.Length);
        items.AsSpan(0, number).CopyTo(into);
        return number;
    }

    /// <summary>Replaces all particles. Those without a lifetime get that of the effect.</summary>
    public void SetParticles(ReadOnlySpan<Particle> values)
    {
        if (items.Length < values.Length) items = new Particle[values.Length];
        values.CopyTo(items);
        count = values.Length;
        foreach (ref var p in items.AsSpan(0, count))
            if (p.lifetime <= 0) p.lifetime = Lifetime;
    }

    public override Bounds Bounds
    {
        get
        {
            if (count == 0) return new(Transform.Position, default);
            float reach = 0;
            Vector3 min = items[0].position, max = min;
            foreach (ref readonly var p in items.AsSpan(0, count))
            {
                min = Vector3.Min(min, p.position);
                max = Vector3.Max(max, p.position);
                reach = MathF.Max(reach, p.startSize);
            }
            var box = Bounds.MinMax(min, max);
            if (!InWorldSpace) box = box.Transformed(Transform.LocalToWorld);
            // Particles may turn and grow, so the box gets larger than their start size.
            box.Expand(reach * Scale * 2);
            return box;
        }
    }

    internal override Mesh? DrawnMesh => count > 0 ? mesh.Mesh : null;

    /// <summary>The vertices of the mesh are places in the world, because <see cref="Prepare"/> has already moved them there.</summary>
    internal override ref readonly Matrix4 DrawnMatrix => ref Unmoved;

    internal override void Prepare(Camera camera)
    {
        var toWorld = InWorldSpace ? Unmoved : Transform.LocalToWorld;
        mesh.Build(this, items.AsSpan(0, count), toWorld, Scale);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (PlayOnEnable) Play();
    }

    /// <summary>All particles are removed, so that the effect begins anew when it is enabled again.</summary>
    protected override void OnDisable()
    {
        base.OnDisable();
        Playing = false;
        paused = false;
        count = 0;
    }

    protected override void OnLateUpdate()
    {
        var seconds = UnscaledTime ? Time.UnscaledDelta : Time.Delta;
        if (paused || seconds <= 0) return;
        if (Playing && Emits) EmitFor(seconds);
        if (Playing) Advance(seconds);
        Move(seconds);
    }

    private void Advance(float seconds)
    {
        // Even a very long frame begins only one new loop.
        time += MathF.Min(seconds, Duration);
        if (time < Duration) return;
        if (!Loop)
        {
            Playing = false;
            return;
        }
        time -= Duration;
        burstDue = true;
    }

    /// <summary>
    /// The factor by which the object enlarges its particles. A particle is never distorted, so the scale in x holds for y too.
    /// </summary>
    private float Scale => MathF.Abs(Transform.WorldScale.x);

    private void EmitFor(float seconds)
    {
        if (burstDue) Emit(Burst);
        burstDue = false;
        due = MathF.Min(due + Rate * seconds, MostAtOnce);
        while (due >= 1)
        {
            Emit(1);
            due--;
        }
    }

    private void Move(float seconds)
    {
        var force = UsesForce ? Force * seconds : Vector3.Zero;
        if (InWorldSpace && ForceSpace == ForceSpace.Local) force = Transform.TransformDirection(force);
        if (!InWorldSpace && ForceSpace == ForceSpace.World) force = Transform.InverseTransformDirection(force);
        for (var i = 0; i < count; i++)
        {
            ref var p = ref items[i];
            p.age += seconds;
            p.velocity += force;
            p.position += (p.velocity + VelocityOverLife) * seconds;
            p.rotation += Spin * seconds;
            var lives = p.age < p.lifetime;
            if (lives && Hits && TellHit(ref p)) lives = false;
            // OnParticleHit may have cleared the effect, and then there is nothing to remove.
            if (lives || i >= count) continue;
            // The other particles keep their order. Overlapping particles would flicker if the order changed.
            items.AsSpan(i + 1, count - i - 1).CopyTo(items.AsSpan(i));
            count--;
            i--;
        }
    }

    /// <summary>Reports a hit to both objects. Returns true when the hit ends the particle.</summary>
    private bool TellHit(ref Particle p)
    {
        var place = InWorldSpace ? p.position : Transform.TransformPoint(p.position);
        if (ParticleHits.At(place, HitLayers) is not { } hit)
        {
            p.LastHit = 0;
            return false;
        }
        if (p.LastHit != hit.Id)
        {
            p.LastHit = hit.Id;
            SceneObject.SendMessage("OnParticleHit", hit);
            hit.SendMessage("OnParticleHit", SceneObject);
        }
        return EndsOnHit;
    }

    private (Vector3 place, Vector3 direction) PickStart()
    {
        var turn = Quaternion.AngleAxis(Rng.Range(0f, 360f), Vector3.Forward);
        var tilt = Quaternion.AngleAxis(Rng.Range(0, Spread), Vector3.Up);
        var direction = turn * (tilt * Vector3.Forward);
        var place = PickPlace();
        return InWorldSpace ? (Transform.TransformPoint(place), Transform.TransformDirection(direction)) : (place, direction);
    }

    /// <summary>Returns a random start in the coordinates of the effect's object.</summary>
    private Vector3 PickPlace()
    {
        if (EmitFrom is { Alive: true, DrawnMesh: { } surface } from)
        {
            var inWorld = from.Transform.TransformPoint(PointOn(surface));
            return Transform.InverseTransformPoint(inWorld);
        }
        return EmitMesh is { Alive: true } own ? PointOn(own) : Vector3.Zero;
    }

    private static Vector3 PointOn(Mesh surface)
    {
        var corners = surface.IndexSpan(0);
        if (corners.Length < 3) return default;
        var first = Rng.Range(0, corners.Length / 3) * 3;
        var places = surface.VertexSpan;
        float a = Rng.Value, b = Rng.Value;
        // The triangle is half of a parallelogram. A point in the other half is moved into the triangle.
        if (a + b > 1)
        {
            a = 1 - a;
            b = 1 - b;
        }
        return places[corners[first]] * (1 - a - b) + places[corners[first + 1]] * a + places[corners[first + 2]] * b;
    }

    private float Varied(float value) => Variety == 0 ? value : value * Rng.Range(1 - Variety, 1 + Variety);

    /// <summary>Calls the action for the effects on direct children. Play, Stop and Pause then reach the deeper ones themselves.</summary>
    private void EachBelow(Action<Particles> act)
    {
        foreach (var child in Transform.ChildList)
            if (child.SceneObject.GetComponent<Particles>() is { } below) act(below);
    }
}
