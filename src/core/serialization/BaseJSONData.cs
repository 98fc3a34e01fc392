using System.Globalization;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>A record that saves itself as JSON. A method that fails reports the error in the console and returns false or null.</summary>
public class BaseJSONData<T> where T : BaseJSONData<T>
{
    public static T? CreateFromFile(string uriFile) => Guard(() => RecordJson.Read<T>(Folders.ReadText(uriFile)));

    public static T? CreateFromString(string jsonString) => Guard(() => RecordJson.Read<T>(jsonString));

    /// <summary>The folder must exist. If the game crashes meanwhile, the old file stays whole. The flag has no effect.</summary>
    public virtual bool SaveToFile(string uriFile, bool noBackupFlag = false) => Guard(() =>
    {
        if (!Directory.Exists(Path.GetDirectoryName(Path.GetFullPath(uriFile))))
            throw new DirectoryNotFoundException($"There is no folder for {uriFile}");
        Folders.Replace(uriFile, SaveToString());
        return true;
    });

    /// <summary>Overwrites the fields that the text names.</summary>
    public virtual bool LoadFromString(string jsonString) => Guard(() =>
    {
        RecordJson.ReadInto(jsonString, this);
        return true;
    });

    public virtual bool LoadFromFile(string uriFile) => Guard(() => Folders.ReadText(uriFile)) is { } json && LoadFromString(json);

    public virtual string SaveToString() => RecordJson.Write(this, pretty: true);

    private static TResult? Guard<TResult>(Func<TResult> action)
    {
        try
        {
            return action();
        }
        catch (Exception e)
        {
            Report(e);
            return default;
        }
    }

    private static void Report(Exception e)
    {
        EngineConsole.Error(AddTime("<size=12><color=red><b> === VNK EXCEPTION: ===</b></color></size>"));
        EngineConsole.Error("<size=12><color=yellow><b>message: </b></color></size>" + e.Message);
        EngineConsole.Error("<size=12><color=teal><b>source: </b></color></size>" + e.Source);
        EngineConsole.Error(AddTime("<size=12><color=red><b>===================</b></color></size>"));
    }

    /// <summary>The time stamp has the same format as the stored UTC times, but shows the local time.</summary>
    private static string AddTime(string message) =>
        Time.LocalNow.ToString(AppConfig.UtcDateTimeFormat, CultureInfo.InvariantCulture) + message;
}
