/*
 * Starts the game in a chosen scene and gives derived tests their common moves: tapping a view's
 * children by path, solving or failing the parental gate, and reading parameters back from the
 * event log. Begin comes first, because Tap and AnswerGate look up their targets in the running
 * scene and advance its clock around each tap. Remote builds the text that Begin takes as remote
 * values.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Analytics;

namespace JollyDish.Tests.Parents;

/// <summary>The running game in a scene of the test's choice, online, with what grown-ups do there.</summary>
public abstract class ParentsTest : GameTest
{
    protected void Begin(string scene = "VIEWS", string? remoteValues = null)
    {
        Network.Setting = Reach.Local;
        SetAddresses();
        // Written before StartGame, so that the values are in place when the game starts.
        if (remoteValues != null) RemoteFile.Write(remoteValues);
        StartGame(scene);
        Host.StepSeconds(2);
    }

    /// <summary>A remote file with one text value.</summary>
    protected static string Remote(AnalyticsKey key, string value) =>
        JsonMapper.Write(new Dictionary<string, string> { [key.ToStringWithoutStore()] = value });

    /// <summary>One parameter of all events whose name holds the text.</summary>
    protected static string[] Told(string name, string parameter = "action") =>
        [
            .. EventLog.Events.Where(e => e.Name.Contains(name)).SelectMany(e => e.Parameters.Where(p => p.Key == parameter))
                .Select(p => $"{p.Value}")
        ];

    protected void Tap<TView>(params string[] paths) where TView : Component
    {
        foreach (var path in paths)
        {
            Host.StepSeconds(0.5f);
            Host.Tap(Search.First<TView>()!.Transform.Find(path)!.SceneObject);
            Host.StepSeconds(0.7f);
        }
    }

    protected void AnswerGate(bool right = true)
    {
        Host.StepUntil(() => Search.Find("buttons"));
        Host.StepSeconds(0.5f);
        var gate = Search.First<ParentalGateControllerUni>()!;
        // A question such as "7-4=?" is cut to "7-4" and split into 7 and 4, which gives the
        // answer 3.
        var question = gate.question!.GetComponent<IText>()!.Text.TrimEnd('=', '?');
        var terms = question.Split('+', '-').Select(int.Parse).ToArray();
        var answer = $"{(question.Contains('+') ? terms[0] + terms[1] : terms[0] - terms[1])}";
        // The comparison groups from the left: whether a tile shows the answer must equal right,
        // so false picks the first tile with a wrong number.
        Host.Tap(
            gate.answers!.Transform.Children.First(tile => tile.GetChild(0).GetComponent<IText>()!.Text == answer == right).SceneObject);
        Host.StepSeconds(0.3f);
    }
}
