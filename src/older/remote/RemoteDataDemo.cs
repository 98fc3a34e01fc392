using Kelvo.Engine;
using CrossPromoRecord = Kelvo.ToolKit.Remote.CrossPromo;

namespace Kelvo.ToolKit.Remote;

/// <summary>Lets a developer try the text of a record from the buttons of a test scene.</summary>
public sealed class RemoteDataDemo : Script
{
    /// <summary>The record as JSON text.</summary>
    public string CrossPromo = "";
    public CrossPromoRecord? crossPromo;

    /// <summary>Writes the default record into the text.</summary>
    public void SerializationCrossPromo()
    {
        CrossPromo = JsonMapper.Write(RemoteDataDefaultValues.CrossPromoDefault);
        EngineConsole.Log(CrossPromo);
    }

    /// <summary>Reads the record from the text.</summary>
    public void DeserializationCrossPromo()
    {
        crossPromo = JsonMapper.Read<CrossPromoRecord>(CrossPromo);
    }
}

/// <summary>Reads the remote records when a test scene starts.</summary>
public sealed class RemoteDataExample : Script
{
    protected override void OnStart() => RemoteData.Initialize();
}
