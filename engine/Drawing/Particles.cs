namespace Kelvo.Engine;

/// <summary>
/// Many small pictures that leave along the object's forward axis within a spread angle. Objects that they hit, and components beside
/// this one, get "OnParticleHit" with the other object.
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

    /// <summary>The share of the next particle that the rate has brought so far.</summary>
    private float due;
    private bool paused, burstDue;

    public Particles() => SharedMaterial = plain ??= new("KelvoUber/RGBA/TVC/Blend: Alpha") { Name = "particles" };

    /// <summary>It plays whenever the object or component is switched on.</summary>
    public bool PlayOnEnable { get; set; } = true;

    /// <summary>The seconds of emission. After them a loop starts anew, and any other effect ends.</summary>
    public float Duration { get; set; } = 5;
    public bool Loop { get; set; } = true;

    /// <summary>Switches emission; particles that exist keep flying.</summary>
    public bool Emits { get; set; } = true;

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; } = 10;

    /// <summary>The number of particles that come at once, at the start and at each loop's start.</summary>
    public int Burst { get; set; }
    public float Lifetime { get; set; } = 5;
    public float StartSize { get; set; } = 50;
    public float StartSpeed { get; set; } = 200;
    public Color StartColor { get; set; } = Color.White;

    /// <summary>The angle about z in degrees.</summary>
    public float StartRotation { get; set; }

    /// <summary>The turn in degrees a second.</summary>
    public float Spin { get; set; }

    /// <summary>Half the angle of the cone, in degrees: 180 is every way.</summary>
    public float Spread { get; set; }

    /// <summary>The share by which size, speed, lifetime and turn differ from one particle to the next.</summary>
    public float Variety { get; set; }

    /// <summary>The factor of the size at each share of the lifetime, 0 to 1.</summary>
    public Curve? SizeOverLife { get; set; }

    /// <summary>A particle goes through these colours, evenly over its lifetime.</summary>
    public List<Color> ColorsOverLife { get; set; } = [];

    /// <summary>It is added to each particle's own velocity.</summary>
    public Vector3 VelocityOverLife { get; set; }
    public Vector3 Force { get; set; }
    public ForceSpace ForceSpace { get; set; }
    public bool UsesForce { get; set; } = true;

    /// <summary>Particles stay behind when the object moves.</summary>
    public bool InWorldSpace { get; set; }

    /// <summary>The effect runs on while the game's time stands still.</summary>
    public bool UnscaledTime { get; set; }

    /// <summary>Particles leave from this mesh's surface. Without one they leave from the object's own point.</summary>
    public MeshRenderer? EmitFrom { get; set; }

    /// <summary>Any other mesh to leave from, in the object's own space.</summary>
    public Mesh? EmitMesh { get; set; }

    /// <summary>Particles hit colliders at their x and y, whatever the depth.</summary>
    public bool Hits { get; set; }
    public int HitLayers { get; set; } = -1;
    public bool EndsOnHit { get; set; } = true;

    [Authored]
    public Texture? Picture
    {
        get => SharedMaterial?.MainTexture;
        set
        {
            if (ReferenceEquals(value, Picture)) return;
            // Particles shrink far below their picture's size, where single dark texels would show.
            if (value is VectorTexture) value.MipMaps = true;
            SharedMaterial = new(SharedMaterial ?? plain!) { Name = value?.Name ?? "particles", MainTexture = value };
        }
    }

    /// <summary>This is true from the play call on, until the effect is stopped or, without a loop, over.</summary>
    [NotCopied] public bool Playing { get; private set; }
    public bool Paused => paused;

    /// <summary>This is true while it still emits or particles are left; effects on children do not count.</summary>
    public bool IsAlive => count > 0 || (Playing && (Loop || time < Duration));
    public int Count => count;

    /// <summary>Effects on children play too. After a pause it goes on.</summary>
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

    /// <summary>Stops emitting; particles that exist keep flying unless they are cleared.</summary>
    public void Stop(bool clear = false)
    {
        EachBelow(p => p.Stop(clear));
        Playing = false;
        paused = false;
        if (clear) count = 0;
    }

    public void Pause()
    {
        EachBelow(static p => p.Pause());
        paused = Playing || count > 0;
    }

    /// <summary>Effects on children keep their particles; <see cref="Stop"/> can clear those too.</summary>
    public void Clear() => count = 0;

    public void Emit(int number)
    {
        for (var i = 0; i < number; i++) Emit(new EmitValues());
    }

    public void Emit(in EmitValues values)
    {
        if (count >= MostAtOnce) return;
        if (count == items.Length) Array.Resize(ref items, count * 2);
        var (place, way) = PickStart();
        items[count++] = new()
        {
            position = values.position ?? place,
            velocity = values.velocity ?? way * Varied(StartSpeed),
            rotation = values.rotation ?? StartRotation + Variety * Rng.Range(-180f, 180f),
            startSize = values.size ?? Varied(StartSize),
            lifetime = MathF.Max(values.lifetime ?? Varied(Lifetime), 0.001f),
            startColor = values.color ?? StartColor,
        };
    }

    /// <summary>Returns how many were written.</summary>
    public int GetParticles(Span<Particle> into)
    {
        var number = Math.Min(count, into.Length);
        items.AsSpan(0, number).CopyTo(into);
        return number;
    }

    /// <summary>Puts these particles in the place of all present ones.</summary>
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
            // This leaves room for particles that turn or grow.
            box.Expand(reach * Scale * 2);
            return box;
        }
    }

    internal override Mesh? DrawnMesh => count > 0 ? mesh.Mesh : null;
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

    /// <summary>An effect that was hidden starts from the beginning.</summary>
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
        time += seconds;
        if (time < Duration) return;
        if (!Loop)
        {
            Playing = false;
            return;
        }
        // An effect that is shorter than a frame starts once in each.
        time -= MathF.Max(Duration, seconds);
        burstDue = true;
    }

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
            // Whoever hears of the hit may have cleared the effect.
            if (lives || i >= count) continue;
            // Order is kept, so that overlapping ones do not flicker.
            items.AsSpan(i + 1, count - i - 1).CopyTo(items.AsSpan(i));
            count--;
            i--;
        }
    }

    /// <summary>Returns true when the particle ends by it.</summary>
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

    private (Vector3 place, Vector3 way) PickStart()
    {
        var turn = Quaternion.AngleAxis(Rng.Range(0f, 360f), Vector3.Forward);
        var tilt = Quaternion.AngleAxis(Rng.Range(0, Spread), Vector3.Up);
        var way = turn * (tilt * Vector3.Forward);
        var place = PickPlace();
        return InWorldSpace ? (Transform.TransformPoint(place), Transform.TransformDirection(way)) : (place, way);
    }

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
        // The two sides span a parallelogram, whose far half is folded back onto the triangle.
        if (a + b > 1)
        {
            a = 1 - a;
            b = 1 - b;
        }
        return places[corners[first]] * (1 - a - b) + places[corners[first + 1]] * a + places[corners[first + 2]] * b;
    }

    private float Varied(float value) => Variety == 0 ? value : value * Rng.Range(1 - Variety, 1 + Variety);

    private void EachBelow(Action<Particles> act)
    {
        foreach (var child in Transform.ChildList)
            if (child.SceneObject.GetComponent<Particles>() is { } below) act(below);
    }
}
