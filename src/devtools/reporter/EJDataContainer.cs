using Kelvo.Engine;

namespace Kelvo.ToolKit.DevTools;

public enum TeamIdentifier { None, KelvoDrawing, JollyDish, KelvoSuper, Ludora }

/// <summary>The issue reporter's settings.</summary>
public sealed class EJDataContainer : DataAsset
{
    /// <summary>The address of the web app that knows the team's testers and developers.</summary>
    public string serverUrl = "";
    public TeamIdentifier teamIdentifier;
    public SceneObject? controllerTemplate;
    public SettingsData settings = new();
    public bool isEnabled;

    public static EJDataContainer? Load() => Assets.Load<EJDataContainer>("EjDataContainer");
}

public sealed class SettingsData
{
    /// <summary>The tracker's site.</summary>
    public string BaseRestUrl = "";
    public string ProjectKeyCode = "";
    public List<TesterData> Testers = [];
    public List<DeveloperData> Developers = [];
    public bool NormalLogEnabled, WarningsLogEnabled, ErrorsLogEnabled;

    /// <summary>The file has a header line. Each further line is a template: its title, a tab and its description.</summary>
    public TextAsset? TemplatesTextFile;
}

public sealed class TesterData
{
    public const string TokenVariable = "JOLLYDISH_TRACKER_TOKEN";

    public string Login = "", DisplayName = "";

    /// <summary>
    /// The secret with which the tester logs in. The token is never stored in a file. It comes from the web app or, if the web app sends
    /// none, from the environment variable <see cref="TokenVariable"/>.
    /// </summary>
    [NotCopied] public string Token { get => field ?? Environment.GetEnvironmentVariable(TokenVariable) ?? ""; set; }

    public override bool Equals(object? other) => other is TesterData tester && tester.Login == Login;
    public override int GetHashCode() => Login.GetHashCode();
}

public sealed class DeveloperData
{
    public string AccountID = "", DisplayName = "";

    public override bool Equals(object? other) => other is DeveloperData developer && developer.AccountID == AccountID;
    public override int GetHashCode() => AccountID.GetHashCode();
}

public sealed record TemplateData(string Title = "", string Description = "");

public sealed record EJProjVersionData(string ID, string Name);

public sealed record ReportData(
    string Title, string Description, bool AttachScreenshot, bool AttachEngineLog, bool AttachRemotesLog, string VersionID);
