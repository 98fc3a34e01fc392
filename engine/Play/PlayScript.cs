namespace Kelvo.Engine;

/// <summary>Plays the game by a script that has one command in each line. The page docs/scripts.md explains the commands.</summary>
public sealed partial class PlayScript : IDisposable
{
    /// <summary>The longest times in seconds for one "wait" and for one "repeat until".</summary>
    private const float UsualPatience = 20, LongestLoop = 600;

    private readonly MachineDiary diary = new();
    private readonly PlayValues values;
    private readonly PlayConditions conditions;
    private readonly PlayPlaces places;
    private readonly PlayHand hand;
    private readonly IEnumerator<int> steps;

    /// <summary>The line that is being compiled or run. The message of a failure names this line.</summary>
    private PlayLine? current;
    private float patience = UsualPatience;

    /// <summary>After each number that a command yields, the game runs one frame. The game does not use the numbers.</summary>
    private delegate IEnumerable<int> Command();

    /// <param name="seed">The seed for the random choices of the script. The game has a random generator of its own.</param>
    public PlayScript(string text, string file, int seed = 0)
    {
        var chance = new Random(seed);
        values = new(chance);
        hand = new(chance);
        places = new(values);
        conditions = new(values, diary);
        steps = Run(text, file).GetEnumerator();
        Game.Scripted = true;
    }

    public bool Done { get; private set; }

    /// <summary>Tells which line has failed, why, and what the machines were doing at that moment. Null while nothing has failed.</summary>
    public string? Failure { get; private set; }

    /// <summary>True when the coming frame must be drawn for a picture.</summary>
    public bool WantsPicture { get; private set; }

    /// <summary>Runs the script up to the next frame. The game calls this before every frame.</summary>
    public void NextFrame()
    {
        if (Done) return;
        conditions.Listen();
        try { Done = !steps.MoveNext(); }
        catch (Exception e) { Fail(e.Message); }
    }

    public void Dispose()
    {
        Game.Scripted = false;
        diary.Dispose();
    }

    internal void Fail(string why)
    {
        var line = current == null ? "" : $"{current.Place}: {current}: ";
        var variables = string.Concat(values.Own.Select(v => $"\n  ${v.Key} = {PlayValues.Text(v.Value)}"));
        Failure = $"{line}{why}{variables}\n{diary.Report()}";
        Done = true;
    }

    /// <summary>
    /// Because this method is an iterator, the script is compiled in the first frame and not in the constructor. A faulty line is then
    /// reported like any other failure.
    /// </summary>
    private IEnumerable<int> Run(string text, string file)
    {
        var script = Compile(PlayLine.Parse(text, file));
        foreach (var frame in script()) yield return frame;
    }

    /// <summary>Compiles all lines before the first line runs.</summary>
    private Command Compile(List<PlayLine> lines)
    {
        var commands = lines.ConvertAll(CompileLine);
        return () => RunInTurn(lines, commands);
    }

    private IEnumerable<int> RunInTurn(List<PlayLine> lines, List<Command> commands)
    {
        for (var i = 0; i < lines.Count; i++)
        {
            current = lines[i];
            foreach (var frame in commands[i]()) yield return frame;
        }
    }

    private Command CompileLine(PlayLine line)
    {
        var body = Compile(line.Body);
        var otherwise = Compile(line.Otherwise);
        // Compiling the inner lines has changed the current line.
        current = line;
        return line.Words switch
        {
            ["if", .. var words] => Choose(conditions.Of(words), body, otherwise),
            ["repeat", "until", .. var words] => RepeatUntil(line, conditions.Of(words), body),
            ["repeat", var times] => () => Repeat((int)values.ReadNumber(times), body),
            ["each", var name, "in", var list, .. var where] => ForEach(line, Fitting(name, list, where), body),
            ["find", var name, "in", var list, .. var where] => Find(Fitting(name, list, where)),
            ["let", var name, "=", var value] => Do(() => values.Own[name.TrimStart('$')] = values.Read(value)),
            ["let", var name, "=", var a, var sign and ("+" or "-" or "*" or "/"), var b] =>
                Do(() => values.Own[name.TrimStart('$')] = Calculate(values.ReadNumber(a), sign, values.ReadNumber(b))),
            // A path after "include" counts from the folder of the script. That folder is in line.Place, as in "folder/script:12".
            ["include", var file] => () => Include(Path.Combine(Path.GetDirectoryName(line.Place)!, file.Trim('"'))),
            _ => Watching(line.Words) ?? Moving(line.Words) ?? throw new PlayFailure("this is no command"),
        };
    }

    private Command? Watching(string[] words) => words switch
    {
        ["wait", var time] when PlayValues.Number(time) is { } seconds => () => PlayHand.EachFrameOf(seconds),
        ["wait", "until", .. var rest] => Wait(rest),
        ["wait", .. var rest] => Wait(rest),
        ["scene" or "hear", _] => Wait(words),
        ["expect", .. var rest] => Expect(conditions.Of(rest)),
        ["patience", var seconds] => Do(() => patience = values.ReadNumber(seconds)),
        ["forget"] => Do(Forget),
        ["print", .. var rest] => Do(() => Print(rest)),
        ["open", var scene] => () => Open(scene.Trim('"')),
        ["shot", var file] => () => Shot(file.Trim('"')),
        _ => null,
    };

    private Command Wait(string[] words)
    {
        var test = conditions.Of(words);
        return () => Until(test, "it did not come true");
    }

    private IEnumerable<int> Until(Func<bool> test, string failure)
    {
        foreach (var frame in PlayHand.EachFrameOf(patience))
        {
            if (test()) yield break;
            // Without a window, a frame takes almost no time, and other threads could need longer than all frames together. The pauses in
            // the last frames give them time.
            var isInLastSixth = frame > patience * Time.FramesPerSecond * 5 / 6;
            if (isInLastSixth) Thread.Sleep(5);
            yield return frame;
        }
        if (!test()) throw new PlayFailure($"{failure} within {patience} seconds");
    }

    private static Command Choose(Func<bool> test, Command body, Command otherwise) => () => test() ? body() : otherwise();

    private static IEnumerable<int> Repeat(int times, Command body)
    {
        for (var i = 0; i < times; i++)
            foreach (var frame in body()) yield return frame;
    }

    private Command RepeatUntil(PlayLine line, Func<bool> test, Command body) => () => RunUntil(line, test, body);

    private IEnumerable<int> RunUntil(PlayLine line, Func<bool> test, Command body)
    {
        var start = Time.FrameCount;
        while (true)
        {
            // The body of the last round has changed the current line.
            current = line;
            if (test()) yield break;
            var seconds = (Time.FrameCount - start) * Time.FrameLength;
            if (seconds > LongestLoop) throw new PlayFailure($"it did not come true within {LongestLoop} seconds");
            var before = Time.FrameCount;
            foreach (var frame in body()) yield return frame;
            // When the body has not let a frame pass, the loop does. Otherwise the game would hang here.
            if (Time.FrameCount == before) yield return 0;
        }
    }

    private static Command Expect(Func<bool> test) => () => test() ? [] : throw new PlayFailure("it is not so");

    /// <summary>
    /// Finds the items of a list that fit the words after "where". Before an item is tested, the script's variable <paramref name="name"/>
    /// is set to that item.
    /// </summary>
    private Func<IEnumerable<object?>> Fitting(string name, string list, string[] where)
    {
        var test = where switch
        {
            [] => () => true,
            ["where", .. var words] => conditions.Of(words),
            _ => throw new PlayFailure("\"where\" is missing"),
        };
        return () => values.ReadList(list).Where(item =>
        {
            values.Own[name.TrimStart('$')] = item;
            return test();
        });
    }

    /// <summary>Before the body runs, <see cref="Fitting"/> has set the script's variable to the item.</summary>
    private Command ForEach(PlayLine line, Func<IEnumerable<object?>> fitting, Command body) => () => RunForEach(line, fitting(), body);

    private IEnumerable<int> RunForEach(PlayLine line, IEnumerable<object?> fitting, Command body)
    {
        foreach (var _ in fitting)
        {
            foreach (var frame in body()) yield return frame;
            // If testing the next item fails, the message must name the "each" line, and not the last line of the body.
            current = line;
        }
    }

    /// <summary>Waits until an item fits. <see cref="Fitting"/> has then set the script's variable to this item.</summary>
    private Command Find(Func<IEnumerable<object?>> fitting) => () => Until(() => fitting().Any(), "nothing fitted");

    private IEnumerable<int> Include(string file) => Run(File.ReadAllText(file), file);

    private IEnumerable<int> Open(string scene)
    {
        var load = Scenes.Load(scene) ?? throw new PlayFailure("there is no such scene");
        return Until(() => load.Done, "it did not open");
    }

    private void Print(string[] words) => Console.WriteLine(string.Join(' ', words.Select(word => PlayValues.Text(values.Read(word)))));

    private void Forget()
    {
        conditions.Forget();
        diary.Forget();
    }

    private IEnumerable<int> Shot(string file)
    {
        WantsPicture = true;
        for (var i = 0; i < Guide.FramesForPicture; i++) yield return i;
        WantsPicture = false;
        Folders.Replace(file, Graphics.Capture().EncodePng());
    }

    private static float Calculate(float a, string sign, float b) => sign switch { "+" => a + b, "-" => a - b, "*" => a * b, _ => a / b };

    private static Command Do(Action work) => () =>
    {
        work();
        return [];
    };
}
