using Kelvo.Engine;

namespace JollyDishes;

/// <summary>
/// Saves and loads models in the binary format of earlier builds. A file contains the names of classes, but loading a file never creates
/// objects of these classes.
/// </summary>
public static class QX_SaveLoadFile
{
    private const string Library = "AJDCommonScripts, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null";
    private const string Parameters = "miniGamesParamAnal", Pairs = "KeyValuePairs";
    private const string Generic = "System.Collections.Generic.", TextToObject = "`2[[System.String, mscorlib],[System.Object, mscorlib]]";

    public static void Save(string name, QX_AnalyticsBaseModel model)
    {
        // In this format every member appears twice: once for the class and once for its base class. The members of the base class only
        // hold placeholders, as in earlier builds. The member "instance" is the model itself.
        var record = new BinaryObject(model.GetType().FullName!, Library);
        record[Parameters] = Map(model.miniGamesParamAnal);
        record["fileName"] = model.ReturnName();
        record["firstName"] = model.RetrunFirstName();
        record["lastName"] = model.RetrunLastName();
        record["instance"] = record;

        const string Base = nameof(QX_AnalyticsBaseModel) + "+";
        record[Base + Parameters] = Map([]);
        record[Base + "fileName"] = "Пустое имя, надо заполнить";
        record[Base + "firstName"] = null;
        record[Base + "lastName"] = null;
        record[Base + "instance"] = null;
        try { BinaryRecords.Write(PathOf(name), record); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineConsole.Warning($"{name} was not saved: {e.Message}");
        }
    }

    /// <summary>
    /// Replaces the model by the stored model. A file that is missing, unreadable or of another kind of model changes nothing.
    /// </summary>
    public static void Load(string name, ref QX_AnalyticsBaseModel model)
    {
        if (!File.Exists(PathOf(name)) || BinaryRecords.Read(PathOf(name)) is not BinaryObject record) return;
        if (record.TypeName != model.GetType().FullName) return;
        Dictionary<string, object?> parameters = [];
        var pairs = record.Get<BinaryObject>(Parameters)?.Get<object?[]>(Pairs) ?? [];
        foreach (var pair in pairs.OfType<BinaryObject>())
        {
            var value = pair["value"];

            // The models contain only texts and whole numbers, so any other value is left out.
            var isPlain = value is null or string or int;
            if (isPlain && pair["key"] is string key) parameters[key] = value;
        }
        model = model.With(parameters);
    }

    private static string PathOf(string name) => Path.Combine(Folders.Persistent, Path.GetFileName(name));

    private static BinaryObject Map(Dictionary<string, object?> parameters) => new(Generic + "Dictionary" + TextToObject)
    {
        ["Version"] = parameters.Count,
        ["Comparer"] = new BinaryObject(Generic + "GenericEqualityComparer`1[[System.String, mscorlib]]"),
        ["HashSize"] = parameters.Count,
        [Pairs] = parameters.Select(Pair).ToArray(),
    };

    private static object Pair(KeyValuePair<string, object?> parameter) =>
        new BinaryObject(Generic + "KeyValuePair" + TextToObject) { ["key"] = parameter.Key, ["value"] = parameter.Value };
}
