using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace JollyDishes.Remote;

/// <summary>
/// Lets a developer try the remote records from the buttons of a test scene. Serialization writes the default record as a JSON text, and
/// Deserialization reads the text into a record.
/// </summary>
public sealed class RemoteDataTest : Script
{
    /// <summary>The JSON texts, one for each record below.</summary>
    public string TypeCountries = "", CrossPromo = "", BrimoFreeLevels = "", CategoriesOrder = "";

    /// <summary>The records that were read from the texts.</summary>
    public TypeCountries? typeCountries;
    public CrossPromo? crossPromo;
    public FreeLevels? _freeLevels;
    public CategoriesOrder? categoriesOrder;

    public void SerializationTypeCountries() => TypeCountries = Shown(RemoteDataDefaultValues.TypeCountries());
    public void SerializationCrossPromo() => CrossPromo = Shown(RemoteDataDefaultValues.CrossPromo());
    public void SerializationBrimoFreeLevels() => BrimoFreeLevels = Shown(RemoteDataDefaultValues.FreeLevels());
    public void SerializationCategoriesOrder() => CategoriesOrder = Shown(RemoteDataDefaultValues.CategoriesOrder());

    public void DeserializationTypeCountries() => Read(TypeCountries, out typeCountries);
    public void DeserializationCrossPromo() => Read(CrossPromo, out crossPromo);
    public void DeserializationBrimoFreeLevels() => Read(BrimoFreeLevels, out _freeLevels);
    public void DeserializationCategoriesOrder() => Read(CategoriesOrder, out categoriesOrder);

    private static void Read<T>(string json, out T? record) where T : class => record = JsonMapper.Read<T>(json);

    private static string Shown(object record)
    {
        var json = JsonMapper.Write(record, pretty: true);
        EngineConsole.Log(json);
        return json;
    }
}

/// <summary>Lets a developer try one remote value.</summary>
public sealed class testRemoteSettings : Script
{
    public string value = "";

    public void Updater()
    {
        value = RemoteValues.Text("app_goo_map_gamesRange") ?? "WRONG";
        GetRemote();
    }

    public void GetRemote() => EngineConsole.Log(value);
}
