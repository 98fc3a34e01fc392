/*
 * Holds four records that load independently, each cached in its own RemoteDate. Reading Remote
 * returns the cached record, or calls LoadFromJson, which parses the resource text and caches the
 * result. A record assigned to Remote beforehand is returned without its file being read.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace JollyDishes.Remote;

/// <summary>A record that is read from the resources at its first use. If this fails, builtIn makes the record.</summary>
public sealed class RemoteDate<T>(string jsonName, Func<T> builtIn) where T : class
{
    private const string Folder = "RemoteSettingsJson/";

    private T? remote;

    public T Remote { get => remote ?? LoadFromJson(); set => remote = value; }
    public string JsonName => jsonName;
    public TextAsset? JsonFile => Assets.Load<TextAsset>(Folder + jsonName);
    public string JsonText => JsonFile?.Text ?? "";

    /// <summary>
    /// Reads the file even when a record is cached, and replaces that record. When Parse returns
    /// null, the built-in record is cached instead, so later reads of Remote don't retry the file.
    /// </summary>
    public T LoadFromJson()
    {
        remote = RemoteRecord.Parse<T>(JsonText, Folder + jsonName) ?? builtIn();
        return remote;
    }
}

/// <summary>The four records of the category map.</summary>
public sealed class RemoteDataJson
{
    public RemoteDate<TypeCountries> TypeCountries { get; } = new("TypeCountries", RemoteDataDefaultValues.TypeCountries);
    public RemoteDate<CrossPromo> CrossPromo { get; } = new("CrossPromo", RemoteDataDefaultValues.CrossPromo);
    public RemoteDate<FreeLevels> FreeLevels { get; } = new("FreeLevels", RemoteDataDefaultValues.FreeLevels);
    public RemoteDate<CategoriesOrder> CategoriesOrder { get; } = new("CategoriesOrder", RemoteDataDefaultValues.CategoriesOrder);

    public void TryLoadAllFromJson()
    {
        TypeCountries.LoadFromJson();
        CrossPromo.LoadFromJson();
        FreeLevels.LoadFromJson();
        CategoriesOrder.LoadFromJson();
    }
}
