using Kelvo.Engine;

namespace Kelvo.ToolKit.DevTools;

/// <summary>Downloads the lists of the team's developers and testers, and adds them to the settings of the issue reporter.</summary>
public sealed class EjRemoteSettings(string serverUrl, SettingsData settings, TeamIdentifier identifier)
{
    public SettingsData Settings => settings;

    /// <summary>Waits for two web requests. Developers and testers that are already in the settings stay as they are.</summary>
    public SettingsData GetRemoteSettings()
    {
        if (identifier == TeamIdentifier.None) throw new InvalidDataException("Set correct teamIdentifier in EJDataContainer data asset ");
        // The server sends the testers' tokens, so the connection must be encrypted.
        if (!TrackerSettings.IsSafe(serverUrl)) throw new InvalidDataException("ServerUrl must be an https address");
        foreach (var row in Rows("getDevelopersSettings"))
            if (row is [var id, var name, ..] && !settings.Developers.Exists(known => known.AccountID == id))
                settings.Developers.Add(new() { AccountID = id, DisplayName = name });
        foreach (var row in Rows("getTestersSettings"))
            if (row is [var login, var token, var name, ..] && !settings.Testers.Exists(known => known.Login == login))
                settings.Testers.Add(new() { Login = login, Token = token, DisplayName = name });
        return settings;
    }

    private IEnumerable<string[]> Rows(string action)
    {
        if (!Network.Online)
        {
            const string offline = "Cannot load settings for EJCreator from remote server because has not network connection";
            EngineConsole.Log($"<color=red>{offline}</color>");
            return [];
        }
        // For example, the answer "17,Anna/23,Ben" has two rows.
        var answer = SettingsWebRequest($"{serverUrl}?action={action}&team={identifier}");
        return answer.Split('/').Select(row => row.Split(',', StringSplitOptions.RemoveEmptyEntries));
    }

    private string SettingsWebRequest(string address)
    {
        var request = new WebRequest(address).SendAndWait();
        if (request.Error == null) return request.Text;
        EngineConsole.Error(request.Error);
        throw new IOException(
            $"Cannot load settings for EJCreator from remote server: {serverUrl} by ur teamIdentifier: {identifier}",
            new IOException(request.Error));
    }
}
