using Kelvo.Engine;

namespace Kelvo.ToolKit.DevTools;

/// <summary>A form of the issue reporter. It fills its lists from the settings when it is first shown.</summary>
public abstract class UIFormBase : Script
{
    protected EJController ReporterController => GetComponentInParents<EJController>(includeInactive: true)!;

    public virtual void Show() => SceneObject.SetActive(true);
    public virtual void Hide() => SceneObject.SetActive(false);

    protected virtual void DoStart() { }

    protected override void OnStart() => DoStart();

    // While a form is open, the game behind it must not feel the tester's touches and keys.
    protected override void OnEnable() => Input.IsForInterfaceOnly = true;
    protected override void OnDisable() => Input.IsForInterfaceOnly = false;

    protected static void Fill(Dropdown list, IEnumerable<string> options, bool usable = true)
    {
        list.Options = [.. options];
        list.Interactable = usable;
        list.Refresh();
    }
}

public sealed class MessageForm : UIFormBase
{
    public RichTextBase MessageText = null!;

    public void SetMessage(string text) => MessageText.Text = text;

    public void Tell(string text)
    {
        SetMessage(text);
        Show();
    }
}

public sealed class LoginForm : UIFormBase
{
    public Dropdown ReportersDropdown = null!;

    /// <summary>The index of the chosen tester, or -1 if there are no testers.</summary>
    public int ReporterIndex => ReportersDropdown.Interactable ? ReportersDropdown.Value : -1;

    protected override void DoStart()
    {
        var testers = ReporterController.Settings.Testers;
        Fill(ReportersDropdown, testers.Select(tester => tester.DisplayName).DefaultIfEmpty("[No testers]"), testers.Count > 0);
    }
}

public sealed class ReportForm : UIFormBase
{
    /// <summary>Russian for "untitled". The reports of older builds have the same title.</summary>
    private const string Untitled = "[Без названия]";

    public TextInput TitleInput = null!, DescriptionInput = null!;
    public Toggle ScreenshotToggle = null!, EngineLogToggle = null!, RemotesLogToggle = null!;
    public Dropdown TemplatesDropdown = null!, VersionsDropdown = null!, DevelopersDropdown = null!;

    private List<EJProjVersionData> versionsList = [];
    private List<TemplateData> templatesList = [new()];

    /// <summary>The chosen entry of the list: 0 is "[Unassigned]", 1 is the first developer. It is -1 if there are no developers.</summary>
    public int DeveloperIndex => DevelopersDropdown.Interactable ? DevelopersDropdown.Value : -1;

    public override void Show()
    {
        base.Show();
        // When its value changes, this list calls UseTemplate. The first template is empty, so UseTemplate then clears the title and the
        // description. If the first template was chosen already, the tester's text stays.
        TemplatesDropdown.Value = 0;
    }

    public void UpdateVersions(List<EJProjVersionData> versions)
    {
        versionsList = versions;
        Fill(VersionsDropdown, versions.Select(version => version.Name));
    }

    public void UseTemplate(int index)
    {
        TitleInput.Text = templatesList[index].Title;
        DescriptionInput.Text = templatesList[index].Description;
    }

    public ReportData GenerateReportData() => new(
        TitleInput.Text == "" ? Untitled : TitleInput.Text, DescriptionInput.Text,
        ScreenshotToggle.IsOn, EngineLogToggle.IsOn, RemotesLogToggle.IsOn,
        versionsList.ElementAtOrDefault(VersionsDropdown.Value)?.ID ?? "");

    protected override void DoStart()
    {
        var settings = ReporterController.Settings;
        Fill(DevelopersDropdown, settings.Developers.Select(d => d.DisplayName).Prepend("[Unassigned]"), settings.Developers.Count > 0);
        // The first line of the file is a header. The templates end at the first line without a tab.
        var rows = (settings.TemplatesTextFile?.Text ?? "").Split('\n').Skip(1).Select(line => line.Split('\t'));
        templatesList = [new(), .. rows.TakeWhile(row => row.Length > 1).Select(row => new TemplateData(row[0], row[1]))];
        Fill(TemplatesDropdown, templatesList.Select(template => template.Title));
    }
}
