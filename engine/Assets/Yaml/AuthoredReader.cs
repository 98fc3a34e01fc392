using System.Globalization;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>A component, action or record that has a notation of its own in files.</summary>
public interface IAuthored
{
    /// <summary>
    /// Reads the object from a file. Fields that have no special notation can be left to <see cref="AuthoredReader.FillFields"/>.
    /// </summary>
    void ReadFrom(YamlNode node, AuthoredReader reader);
}

/// <summary>
/// Reads values of authored files into objects. A value that does not fit gives one error with file and line, and all other values are
/// still set.
/// </summary>
public sealed class AuthoredReader
{
    /// <summary>Written in front of the path of an asset where a path alone would mean an object of the scene.</summary>
    internal const string AssetMark = "asset ";

    /// <summary>When paths to objects of the scene are looked up. With AssetsOnly, every path means an asset.</summary>
    private enum Lookup { AssetsOnly, Now, Later, Never }

    private static readonly HashSet<string> Reported = [];

    private readonly Lookup lookup;
    private readonly SceneObject? self;

    /// <summary>
    /// The places that lead from the outermost object to the value that is being read: first a field, then perhaps an item of its list.
    /// </summary>
    private readonly List<ValuePlace> path = [];

    /// <summary>The objects whose AfterLoading must still be called.</summary>
    private readonly List<(IStoreHooks record, YamlNode node)> filled = [];

    static AuthoredReader() => Statics.OnReset(Reported.Clear);

    private AuthoredReader(Lookup lookup, SceneObject? self = null)
    {
        this.lookup = lookup;
        this.self = self;
    }

    /// <summary>Reads assets, in which every path means another asset.</summary>
    public static AuthoredReader ForAsset() => new(Lookup.AssetsOnly);

    /// <summary>Reads values for an object in a scene. Paths to other objects start at this object.</summary>
    public static AuthoredReader For(SceneObject self, IReadOnlyDictionary<string, Variable>? variables = null) =>
        new(Lookup.Now, self) { Variables = variables };

    /// <summary>Reads only to find faults. Paths to objects are not looked up and give null.</summary>
    public static AuthoredReader ForCheck(IReadOnlyDictionary<string, Variable>? variables = null) =>
        new(Lookup.Never) { Variables = variables };

    /// <summary>
    /// Reads objects while their tree is built. Paths to objects are kept in <see cref="Late"/> until the tree is complete.
    /// </summary>
    internal static AuthoredReader ForTree() => new(Lookup.Later);

    internal List<LateReference> Late { get; } = [];

    /// <summary>The variables that a file can name, as in <c>$score</c>.</summary>
    internal IReadOnlyDictionary<string, Variable>? Variables { get; private init; }

    /// <summary>Reads a component, action, asset or record in its own notation or field by field.</summary>
    public void Fill(object target, YamlNode node)
    {
        if (target is IAuthored own) own.ReadFrom(node, this);
        else FillFields(target, node);
        if (target is IStoreHooks hook) filled.Add((hook, node));
        // AfterLoading must find complete objects, so all its calls wait until the outermost object is filled.
        var isOutermost = path.Count == 0;
        // In a tree, references are still missing here. The builder of the tree looks them up and then calls RunHooks.
        if (isOutermost && lookup != Lookup.Later) RunHooks();
    }

    /// <summary>Sets the fields that a map names. A single word instead of a map sets the bool field with this name to true.</summary>
    public void FillFields(object target, YamlNode node, params ReadOnlySpan<string> except)
    {
        if (node.IsEmpty) return;
        var type = AuthoredType.Of(target.GetType());
        if (node.Text is { } word)
        {
            if (type.Find(word) is { } flag && flag.Type == typeof(bool)) flag.Set(target, true);
            else Report(node.Error($"{NameOf(target)} has no flag \"{word}\""));
            return;
        }
        if (node.IsList)
        {
            Report(node.Error($"{NameOf(target)} is written as a map, {{ field: value }}"));
            return;
        }
        foreach (var (key, value) in node.Entries)
        {
            if (except.Contains(key.Text!)) continue;
            if (type.Find(key.Text!) is { } field) Put(target, field, value);
            else Report(key.Error(NoField(target, key.Text!)));
        }
    }

    /// <summary>
    /// Sets one field by name. The value is read as the field's type, or as <paramref name="type"/>. An <see cref="IAuthored"/> must use
    /// this for fields that may refer to scene objects. If such an object does not exist yet, the reader notes the field in
    /// <see cref="Late"/>, and the field is set later.
    /// </summary>
    public void Put(object target, string field, YamlNode value, Type? type = null)
    {
        if (AuthoredType.Of(target.GetType()).Find(field) is { } found) Put(target, found, value, type == null ? null : Shape.Of(type));
        else Report(value.Error(NoField(target, field)));
    }

    public T? Read<T>(YamlNode node) => (T?)Read(node, typeof(T));

    /// <summary>Throws an <see cref="AuthoringException"/> when the text does not fit the type.</summary>
    public object? Read(YamlNode node, Type type) =>
        (Shape.Of(type) ?? throw node.Error($"{type.Name} cannot be written in files")).Read(node, this, present: null);

    /// <summary>
    /// Makes a new component, action or the like by its registered name. Without fields, it stays as its constructor made it.
    /// </summary>
    public object Make(YamlNode name, YamlNode? fields, Type kind)
    {
        var type = TypeRegistry.Find(name.Text ?? "", kind) ?? throw name.Error(TypeRegistry.WhyNot(name.ToString(), kind));
        SuggestPlainName(name, type);
        var made = Activator.CreateInstance(type, nonPublic: true)!;
        if (fields != null) Fill(made, fields);
        return made;
    }

    /// <summary>The check of all files asks for the plain name of a type that has one. During play, the older names work as well.</summary>
    internal static void SuggestPlainName(YamlNode name, Type type)
    {
        var isPrefixed = name.Text!.Contains('_');
        if (!AuthoredCheck.Running || !isPrefixed) return;
        if (TypeRegistry.PlainName(type) is { } plain) Report(name.Error($"{name} has the plain name {plain}"));
    }

    /// <summary>Loads the asset that a file names. A missing asset is an error, unless assets of this type may be missing.</summary>
    public static object? ReadAsset(YamlNode node, Type type)
    {
        if (node.Text is not { } path) throw node.Error($"a path to a {type.Name} is wanted");
        if (path.StartsWith(AssetMark, StringComparison.Ordinal)) path = path[AssetMark.Length..].Trim();
        if (node.Source.Load(path, type) is { } asset) return asset;
        if (AssetKinds.MayBeMissing(type)) return null;
        throw node.Source.IsBroken(path) ? AuthoringException.AlreadyReported : node.Error($"there is no {type.Name} \"{path}\"");
    }

    /// <summary>Reports a fault. The same fault is reported only once, even if its file is read several times.</summary>
    internal static void Report(AuthoringException e)
    {
        if (e == AuthoringException.AlreadyReported) return;
        lock (Reported)
            if (!Reported.Add(e.Message)) return;
        EngineConsole.Error(e.Message);
    }

    /// <summary>From now on, faults that were reported before are reported again.</summary>
    internal static void ForgetReported()
    {
        lock (Reported) Reported.Clear();
    }

    /// <summary>Reports any exception as a fault at this place in the file.</summary>
    internal static void Report(Exception e, YamlNode at)
    {
        var cause = e is TargetInvocationException { InnerException: { } inner } ? inner : e;
        Report(cause as AuthoringException ?? at.Error(cause.Message));
    }

    internal void RunHooks()
    {
        // An AfterLoading may itself read a file. The place of the outer file must come back afterwards.
        var placeBefore = EngineConsole.Place;
        foreach (var (record, node) in filled)
        {
            EngineConsole.Place = node.Place;
            try { record.AfterLoading(); }
            catch (Exception e) { EngineConsole.Exception(e, record as EngineObject); }
        }
        EngineConsole.Place = placeBefore;
        filled.Clear();
    }

    /// <summary>Reads a value that will be stored at this place of the object around it.</summary>
    internal object? ReadAt(ValuePlace place, Func<object?> read)
    {
        path.Add(place);
        try { return read(); }
        finally { path.RemoveAt(path.Count - 1); }
    }

    internal object? ReadObject(YamlNode node, Type type)
    {
        if (node.IsEmpty || node is { Text: "none", Quoted: false }) return null;
        if (node.Text is not { } text) throw node.Error($"a {type.Name} is named by its path, not by {node}");
        if (lookup == Lookup.AssetsOnly || text.StartsWith(AssetMark, StringComparison.Ordinal) || !ObjectPath.IsMeant(text, type))
            return ReadAsset(node, type);
        if (lookup == Lookup.Now) return ObjectPath.Find(self!, text, type, out var problem) ?? throw node.Error(problem!);
        // With Lookup.Later the field stays null until the tree is complete. With Lookup.Never nobody uses the field.
        if (lookup == Lookup.Later) Late.Add(new([.. path], node, type));
        return null;
    }

    /// <summary>Reads a record whose class the file must name, as in <c>Type: { field: value }</c> or only <c>Type</c>.</summary>
    internal object ReadNamed(YamlNode node, Type kind) => node switch
    {
        { Text: not null } => Make(node, fields: null, kind),
        { Entries: [var (name, fields)] } => Make(name, fields, kind),
        _ => throw node.Error($"a {kind.Name} is written as \"Name: {{ field: value }}\""),
    };

    /// <summary>
    /// Reads a value for a field of the type object. The text decides what the value is: a bool, a number, an object or a string.
    /// </summary>
    internal object? ReadByLook(YamlNode node)
    {
        if (node.IsList) return node.Items.Select((item, i) => ReadAt(new ItemPlace(i), () => ReadByLook(item))).ToList();
        if (node.Text is not { } text) throw node.Error("a map does not fit here");
        if (node.Quoted) return text;
        if (text is "" or "none") return null;
        if (text is "true" or "false") return text == "true";
        if (int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var whole)) return whole;
        if (float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)) return number;
        var isReference = text.StartsWith(AssetMark, StringComparison.Ordinal) || ObjectPath.IsMeant(text, typeof(object));
        return isReference ? ReadObject(node, typeof(EngineObject)) : text;
    }

    /// <summary>The name that authors write for the type of the target.</summary>
    private static string NameOf(object target) => TypeRegistry.PlainName(target.GetType()) ?? target.GetType().Name;

    private static string NoField(object target, string name)
    {
        var fields = AuthoredType.Of(target.GetType()).Fields.Select(field => field.Name).DefaultIfEmpty("none");
        return $"{NameOf(target)} has no field \"{name}\"; its fields: {string.Join(", ", fields)}";
    }

    private void Put(object target, AuthoredField field, YamlNode value, Shape? shape = null)
    {
        shape ??= field.Shape;
        WrittenNames.NoteForCheck(target.GetType(), field.Name, value);
        var lateBefore = Late.Count;
        var filledBefore = filled.Count;
        try
        {
            // A record keeps its present values in all fields that the file does not name.
            var present = shape is RecordShape ? field.Get(target) : null;
            field.Set(target, ReadAt(field, () => shape.Read(value, this, present)));
        }
        catch (Exception e)
        {
            Report(e as AuthoringException ?? value.Error($"{NameOf(target)}.{field.Name}: {e.Message}"));
            // The value was not set, so nothing inside it needs a reference or a call of AfterLoading any more.
            Late.RemoveRange(lateBefore, Late.Count - lateBefore);
            filled.RemoveRange(filledBefore, filled.Count - filledBefore);
        }
    }
}
