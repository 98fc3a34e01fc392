using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

/// <summary>Lets a developer try the text of a record from the buttons of a test scene.</summary>
public sealed class RemoteDataDemo : Script
{
    public string CrossPromo = "";
    public CrossPromo? crossPromo;

    /// <summary>Writes the default record as text.</summary>
    public void SerializationCrossPromo()
    {
        CrossPromo = JsonMapper.Write(RemoteDataDefaultValues.CrossPromoDefault);
        EngineConsole.Log(CrossPromo);
    }

    public void DeserializationCrossPromo()
    {
        var text = CrossPromo;
        crossPromo = JsonMapper.Read<CrossPromo>(text);
    }
}

/// <summary>Reads the remote records when a test scene starts.</summary>
public sealed class RemoteDataExample : Script
{
    protected override void OnStart() => RemoteData.Initialize();
}
