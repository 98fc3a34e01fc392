using System.Runtime.CompilerServices;

namespace Kelvo.Engine;

/// <summary>Reads clips, animators, timelines and curves from files.</summary>
internal static class AnimationFiles
{
    [ModuleInitializer]
    internal static void Register()
    {
        AssetKinds.Register(".clip.yaml", f => ReadClip(f.Yaml()));
        AssetKinds.Register(".animator.yaml", f => Fill(f, new AnimatorPlan()));
        AssetKinds.Register(".timeline.yaml", f => Fill(f, new Timeline()));
        ValueReaders.Register(ReadCurve);
        ValueReaders.Register(ReadTrack);
        ValueReaders.Register(ReadClips);
        ValueReaders.Register(t => t.IsAssignableTo(typeof(ExposedReference)), ReadReference);
    }

    private static T Fill<T>(AssetFile file, T asset) where T : EngineObject
    {
        AuthoredReader.ForAsset().Fill(asset, file.Yaml());
        return asset;
    }

    private static Clip ReadClip(YamlNode node)
    {
        var clip = new Clip();
        var reader = AuthoredReader.ForAsset();
        foreach (var (key, value) in node.Entries)
            switch (key.Text)
            {
                case "length": clip.Length = reader.Read<float>(value); break;
                case "wrap": clip.Wrap = reader.Read<WrapMode>(value); break;
                case "realTime": clip.RealTime = reader.Read<bool>(value); break;
                case "events": clip.Events.AddRange(value.Items.Select(e => ReadEvent(e, reader)).OrderBy(e => e.At)); break;
                case "tracks":
                    foreach (var (name, curve) in value.Entries) AddTrack(clip, name, curve, reader);
                    break;
                default: throw key.Error($"a clip has no \"{key}\"");
            }
        return clip;
    }

    /// <summary>The name is a path, a space and a member, as in "Body/Head turn.z". The path "self" is the animated object.</summary>
    private static void AddTrack(Clip clip, YamlNode name, YamlNode curve, AuthoredReader reader)
    {
        var cut = name.Text!.LastIndexOf(' ');
        if (cut <= 0) throw name.Error("a track is named by path and member, as in \"Body/Head turn.z\" or \"self at.x\"");
        var path = name.Text[..cut].Trim();
        var member = name.Text[(cut + 1)..];
        // Channels.Fault also compiles the code that sets the member, so that the first frame of the clip does not have to wait for it.
        var fault = Channels.Fault(member);
        // Only the check of all files reports a faulty track. In the game such a track moves nothing, and all other tracks still play.
        if (fault != null && AuthoredCheck.Running) throw name.Error(fault);
        clip.Tracks.Add(new(path, member, reader.Read<Curve>(curve)!) { Written = AuthoredCheck.Running ? name : null });
    }

    private static ClipEvent ReadEvent(YamlNode node, AuthoredReader reader)
    {
        var call = new ClipEvent(At: 0, node["call"]?.Text ?? throw node.Error("\"call\" is missing: the method's name"));
        foreach (var (key, value) in node.Entries)
            call = key.Text switch
            {
                // The name of the method was read above.
                "call" => call,
                "at" => call with { At = reader.Read<float>(value) },
                "text" => call with { Text = value.Text ?? "" },
                "int" => call with { Int = reader.Read<int>(value) },
                "float" => call with { Float = reader.Read<float>(value) },
                _ => throw key.Error($"a clip's event has no \"{key}\""),
            };
        return call;
    }

    /// <summary>
    /// A key is written as [time, value] or as [time, value, slope in, slope out]. Keys without slopes make a smooth curve.
    /// </summary>
    private static Curve ReadCurve(YamlNode node, AuthoredReader reader)
    {
        if (!node.IsList) throw node.Error("a curve is written as [[time, value], …]");
        var points = node.Items.Select(p => ValueReaders.Vector(p, lengths: [2, 4])).OrderBy(p => p[0]).ToArray();
        var curve = new Curve();
        for (var i = 0; i < points.Length; i++)
        {
            if (points[i] is [var time, var value, var slopeIn, var slopeOut])
            {
                curve.Add(new Key(time, value, slopeIn, slopeOut));
                continue;
            }
            // The first point has no point before it, and the last has none after it. The point itself then stands in.
            var before = points[Math.Max(0, i - 1)];
            var after = points[Math.Min(points.Length - 1, i + 1)];
            curve.Add(Smooth(before, points[i], after));
        }
        return curve;
    }

    /// <summary>
    /// The curve is flat at its ends and turning points. Elsewhere its slope is the harmonic mean of the slopes on both sides, so that the
    /// curve never overshoots a key.
    /// </summary>
    private static Key Smooth(float[] before, float[] at, float[] after)
    {
        var left = Slope(before, at);
        var right = Slope(at, after);
        var slope = left * right <= 0 ? 0 : 2 * left * right / (left + right);
        return new(at[0], at[1], slope, slope);
    }

    /// <summary>Returns the slope of the line from a to b, or 0 when both points have the same time.</summary>
    private static float Slope(float[] a, float[] b) => b[0] == a[0] ? 0 : (b[1] - a[1]) / (b[0] - a[0]);

    /// <summary>
    /// The kind is the name of a track's class. The ending "Track" may be left out: "Clip" makes a <see cref="ClipTrack"/>.
    /// </summary>
    private static TimelineTrack ReadTrack(YamlNode node, AuthoredReader reader)
    {
        var kind = node["kind"] ?? throw node.Error("\"kind\" is missing: Clip, Activation, Sound or one of the game's own");
        var type = TypeRegistry.Find(kind.Text + "Track", typeof(TimelineTrack))
            ?? TypeRegistry.Find(kind.Text ?? "", typeof(TimelineTrack));
        if (type == null) throw kind.Error($"there is no track of the kind \"{kind}\"");
        var track = (TimelineTrack)Activator.CreateInstance(type)!;
        reader.FillFields(track, node, "kind");
        return track;
    }

    private static ExposedReference ReadReference(YamlNode node, Type type, AuthoredReader reader)
    {
        var reference = (ExposedReference)Activator.CreateInstance(type)!;
        reference.Id = node.Text ?? throw node.Error("an object's path is wanted");
        return reference;
    }

    /// <summary>Clips are written as a list of paths, which names each clip after its file, or as a map from names to paths.</summary>
    private static Dictionary<string, Clip> ReadClips(YamlNode node, AuthoredReader reader)
    {
        Dictionary<string, Clip> clips = [];
        // A list has only Items, and a map has only Entries.
        foreach (var item in node.Items)
        {
            if (reader.Read<Clip>(item) is not { } clip) continue;
            var path = item.Text!;
            var name = path[(path.LastIndexOf('/') + 1)..];
            clips[name] = clip;
        }
        foreach (var (name, item) in node.Entries)
            if (reader.Read<Clip>(item) is { } clip) clips[name.Text!] = clip;
        return clips;
    }
}
