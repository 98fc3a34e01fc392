using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.DevTools;

/// <summary>
/// Lets a tester log in to the tracker and send a bug with a picture of the screen and the logs. Its object stays when the scene changes.
/// </summary>
public sealed class EJController : Script
{
    private const float ErrorSeconds = 3, SuccessSeconds = 1;

    /// <summary>The canvas with the forms. The reporter's template sets this field, but no code reads it.</summary>
    public Canvas? MainUIRoot;

    public MessageForm MessageUI = null!;
    public LoginForm LoginUI = null!;
    public ReportForm ReportUI = null!;

    private EJEngineLog? engineLog;
    private TrackerSettings? trackerSettings;
    private ProjectData projectData = new();
    private byte[]? screenshot;

    public SettingsData Settings { get; private set; } = new();

    private bool isDataFetched => projectData is { IssueTypes.Count: > 0, Name.Length: > 0, Versions.Count: > 0 };

    public void Init(SettingsData settings)
    {
        Settings = settings;
        engineLog = new(settings);
        foreach (var form in (UIFormBase[])[MessageUI, ReportUI, LoginUI]) form.Hide();
        Scenes.Keep(SceneObject);
    }

    public void TakeScreenshotAndLogin() => StartRoutine(TakeScreenshotAndLoginRoutine());
    public void Login() => StartRoutine(LoginRoutine());
    public void CancelLogin() => LoginUI.Hide();
    public void CancelReporting() => ReportUI.Hide();

    public void SendReport()
    {
        if (isDataFetched) StartRoutine(SendIssuePost(ReportUI.GenerateReportData()));
    }

    protected override void OnDestroy() => engineLog?.Dispose();

    private IEnumerator TakeScreenshotAndLoginRoutine()
    {
        yield return Wait.FrameEnd;
        var picture = Graphics.Capture();
        screenshot = picture.EncodePng();
        Destroy(picture);
        if (isDataFetched) ReportUI.Show();
        else LoginUI.Show();
    }

    private IEnumerator LoginRoutine()
    {
        LoginUI.Hide();
        MessageUI.Tell("Logging in...");
        if (Settings.Testers.ElementAtOrDefault(LoginUI.ReporterIndex) is { } tester)
        {
            trackerSettings = new(Settings.BaseRestUrl, tester.Login, tester.Token, Settings.ProjectKeyCode);
            projectData = new();
            yield return StartRoutine(projectData.LoadDataRoutine(trackerSettings));
        }
        if (!isDataFetched)
        {
            yield return StartRoutine(Fail("Error fetching data!", LoginUI));
            yield break;
        }
        MessageUI.Hide();
        ReportUI.Show();
        ReportUI.UpdateVersions(projectData.Versions);
    }

    private IEnumerator SendIssuePost(ReportData report)
    {
        ReportUI.Hide();
        MessageUI.Tell("Reporting...");
        // In the form, the entry "[Unassigned]" stands before the first developer.
        var assignee = Settings.Developers.ElementAtOrDefault(ReportUI.DeveloperIndex - 1)?.AccountID;
        var bugType = projectData.IssueTypes.GetValueOrDefault("Bug");
        var issue = new Issue(report.Title, report.Description, bugType, report.VersionID, assignee);
        var sent = false;
        yield return StartRoutine(trackerSettings!.SendBugRoutine(issue, [.. Attachments(report)], () => sent = true));
        if (!sent)
        {
            yield return StartRoutine(Fail("Error sending report!", ReportUI));
            yield break;
        }
        // After a quick answer, the message "Reporting..." would vanish before the tester has read it.
        yield return Wait.RealSeconds(SuccessSeconds);
        MessageUI.Hide();
    }

    private IEnumerator Fail(string message, UIFormBase form)
    {
        MessageUI.Tell(message);
        yield return Wait.RealSeconds(ErrorSeconds);
        MessageUI.Hide();
        // SetActive leaves the form as it is. ReportForm.Show would choose the empty template, and the tester's text would be lost.
        form.SceneObject.SetActive(true);
    }

    private IEnumerable<Attachment> Attachments(ReportData report)
    {
        if (report.AttachScreenshot && screenshot != null) yield return new("screenshot.png", screenshot, "image/png");
        if (report.AttachEngineLog) yield return new("EngineLog.txt", engineLog!.ToString());
        if (!report.AttachRemotesLog) yield break;
        yield return new("EnginePrefsLog.txt", EnginePrefsLogData.GetEnginePrefsLog());
        yield return new("LocalPrefsLog.txt", LocalPrefsLogData.GetLocalPrefsLog());
    }
}
