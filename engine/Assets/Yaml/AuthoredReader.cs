using System.Globalization;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>A component, action or record with a notation of its own.</summary>
public interface IAuthored
{
    /// <summary>May hand the usual part of it to <see cref="AuthoredReader.FillFields"/>.</summary>
    void ReadFrom(YamlNode node, AuthoredReader reader);
}

/// <summary>Reads values of authored files into objects. What does not fit is one error with file and line; the rest is set.</summary>
public sealed class AuthoredReader
{
    /// <summary>Stands before an asset's path where a plain one would lead to an object of the scene.</summary>
    internal const string AssetMark = "asset ";

    private enum Objects { AreAssets, AreLookedUp, AreLookedUpLater, AreNotLookedUp }

    private static readonly HashSet<string> Reported = [];

    private readonly Objects objects;
    private readonly SceneObject? self;

    /// <summary>The places from the outermost object that is being filled down to the value that is being read.</summary>
    private readonly List<ValuePlace> path = [];

    /// <summary>The objects whose hooks are still to be called.</summary>
    private readonly List<(IStoreHooks record, YamlNode node)> filled = [];

    static AuthoredReader() => Statics.OnReset(Reported.Clear);

    private AuthoredReader(Objects objects, SceneObject? self = null)
    {
        this.objects = objects;
        this.self = self;
    }

    /// <summary>Reads data assets, in which every path is an asset's.</summary>
    public static AuthoredReader ForAsset() => new(Objects.AreAssets);

    /// <summary>Reads things that run on an object in a scene; paths to objects count from it.</summary>
    public static AuthoredReader For(SceneObject self, IReadOnlyDictionary<string, Variable>? variables = null) =>
        new(Objects.AreLookedUp, self) { Variables = variables };

    /// <summary>Reads only to find faults: objects are not looked up and read as null.</summary>
    public static AuthoredReader ForCheck(IReadOnlyDictionary<string, Variable>? variables = null) =>
        new(Objects.AreNotLookedUp) { Variables = variables };

    /// <summary>Reads object trees while they are built: paths are kept until the tree is complete.</summary>
    internal static AuthoredReader ForTree() => new(Objects.AreLookedUpLater);

    internal List<LateReference> Late { get; } = [];

    /// <summary>The variables that <c>$name</c> can mean.</summary>
    internal IReadOnlyDictionary<string, Variable>? Variables { get; private init; }

    /// <summary>Reads a component, action, asset or record in its own notation or field by field.</summary>
    public void Fill(object target, YamlNode node)
    {
        if (target is IAuthored own) own.ReadFrom(node, this);
        else FillFields(target, node);
        if (target is not IStoreHooks hook) return;
        filled.Add((hook, node));
        // Hooks see complete objects: those of a tree run when its references are set, others when the outermost object is filled.
        if (path.Count == 0 && objects != Objects.AreLookedUpLater) RunHooks();
    }

    /// <summary>Sets the fields that a map names, or the one flag that a word names.</summary>
    public void FillFields(object target, YamlNode node, params ReadOnlySpan<string> except)
    {
        if (node.IsEmpty) return;
        if (node.Text is { } word)
        {
            if (AuthoredType.Of(target.GetType()).Find(word) is { } flag && flag.Type == typeof(bool)) flag.Set(target, true);
            else Report(node.Error($"{target.GetType().Name} has no flag \"{word}\""));
            return;
        }
        if (node.IsList)
        {
            Report(node.Error($"{target.GetType().Name} is written as a map, {{ field: value }}"));
            return;
        }
        foreach (var (key, value) in node.Entries)
            if (!except.Contains(key.Text!)) Put(target, key, value);
    }

    /// <summary>
    /// Sets one field by name. An <see cref="IAuthored"/> uses this for fields that may hold scene objects. The type may be narrower than
    /// the field's.
    /// </summary>
    public void Put(object target, string field, YamlNode value, Type? type = null)
    {
        if (AuthoredType.Of(target.GetType()).Find(field) is { } found) Put(target, found, value, type == null ? null : Shape.Of(type));
        else Report(value.Error($"{target.GetType().Name} has no field \"{field}\""));
    }

    public T? Read<T>(YamlNode node) => (T?)Read(node, typeof(T));

    /// <summary>Throws an <see cref="AuthoringException"/> when the text does not fit the type.</summary>
    public object? Read(YamlNode node, Type type) =>
        (Shape.Of(type) ?? throw node.Error($"{type.Name} cannot be written in files")).Read(node, this, present: null);

    /// <summary>A new component, action or the like by its registered name.</summary>
    public object Make(YamlNode name, YamlNode? fields, Type kind)
    {
        var type = TypeRegistry.Find(name.Text ?? "", kind) ?? throw name.Error(TypeRegistry.WhyNot(name.ToString(), kind));
        var made = Activator.CreateInstance(type, nonPublic: true)!;
        if (fields != null) Fill(made, fields);
        return made;
    }

    /// <summary>
    /// An asset by path, looked up first where the file itself comes from. A missing one is an error unless its kind may be missing.
    /// </summary>
    public static object? ReadAsset(YamlNode node, Type type)
    {
        if (node.Text is not { } path) throw node.Error($"a path to a {type.Name} is wanted");
        if (path.StartsWith(AssetMark, StringComparison.Ordinal)) path = path[AssetMark.Length..].Trim();
        if (node.Source.Load(path, type) is { } asset) return asset;
        if (AssetKinds.MayBeMissing(type)) return null;
        throw node.Source.IsBroken(path) ? AuthoringException.Told : node.Error($"there is no {type.Name} \"{path}\"");
    }

    /// <summary>Reports each fault once, however often its file is read.</summary>
    internal static void Report(AuthoringException e)
    {
        if (e == AuthoringException.Told) return;
        lock (Reported)
            if (!Reported.Add(e.Message)) return;
        EngineConsole.Error(e.Message);
    }

    /// <summary>Faults are told again from now on.</summary>
    internal static void ForgetReported()
    {
        lock (Reported) Reported.Clear();
    }

    /// <summary>Reports whatever went wrong there.</summary>
    internal static void Report(Exception e, YamlNode at)
    {
        var cause = e is TargetInvocationException { InnerException: { } inner } ? inner : e;
        Report(e as AuthoringException ?? at.Error(cause.Message));
    }

    internal void RunHooks()
    {
        foreach (var (record, node) in filled)
        {
            EngineConsole.Place = node.Place;
            try { record.AfterLoading(); }
            catch (Exception e) { EngineConsole.Exception(e, record as EngineObject); }
        }
        EngineConsole.Place = null;
        filled.Clear();
    }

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
        if (objects == Objects.AreAssets || text.StartsWith(AssetMark, StringComparison.Ordinal) || !ObjectPath.IsMeant(text, type))
            return ReadAsset(node, type);
        switch (objects)
        {
            case Objects.AreLookedUp: return ObjectPath.Find(self!, text, type, out var problem) ?? throw node.Error(problem!);
            case Objects.AreLookedUpLater: Late.Add(new([.. path], node, type)); break;
        }
        return null;
    }

    /// <summary>An abstract record names its type: <c>Type: { fields }</c>, or the type alone.</summary>
    internal object ReadNamed(YamlNode node, Type kind) => node switch
    {
        { Text: not null } => Make(node, null, kind),
        { Entries: [var (name, fields)] } => Make(name, fields, kind),
        _ => throw node.Error($"a {kind.Name} is written as \"Name: {{ field: value }}\""),
    };

    /// <summary>Reads a value for a field without a type, by what it looks like.</summary>
    internal object? ReadByLook(YamlNode node)
    {
        if (node.IsList) return node.Items.Select((item, i) => ReadAt(new ItemPlace(i), () => ReadByLook(item))).ToList();
        if (node.Text is not { } text) throw node.Error("a map does not fit here");
        if (node.Quoted) return text;
        if (text is "" or "none") return null;
        if (text is "true" or "false") return text == "true";
        if (int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var whole)) return whole;
        if (float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)) return number;
        return text.StartsWith(AssetMark, StringComparison.Ordinal) || ObjectPath.IsMeant(text, typeof(object))
            ? ReadObject(node, typeof(EngineObject))
            : text;
    }

    private void Put(object target, YamlNode key, YamlNode value)
    {
        if (AuthoredType.Of(target.GetType()).Find(key.Text!) is { } field) Put(target, field, value);
        else Report(key.Error($"{target.GetType().Name} has no field \"{key.Text}\""));
    }

    private void Put(object target, AuthoredField field, YamlNode value, Shape? shape = null)
    {
        shape ??= field.Shape;
        WrittenNames.Note(target.GetType(), field.Name, value);
        var lateBefore = Late.Count;
        try
        {
            // What is written in a record lies over what the record holds.
            var present = shape is RecordShape ? field.Get(target) : null;
            field.Set(target, ReadAt(field, () => shape.Read(value, this, present)));
        }
        catch (Exception e)
        {
            Report(e as AuthoringException ?? value.Error($"{target.GetType().Name}.{field.Name}: {e.Message}"));
            // References inside a value that was not set have no place to go to.
            Late.RemoveRange(lateBefore, Late.Count - lateBefore);
        }
    }
}
