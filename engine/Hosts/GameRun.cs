namespace Kelvo.Engine;

/// <summary>One run of the program, in a window or without, as the command line wants it.</summary>
public static class GameRun
{
    /// <param name="prepare">Registers the game's types and launch hooks; there is no window yet.</param>
    /// <returns>The exit code.</returns>
    public static int Start(string[] args, AppInfo app, Action prepare)
    {
        ParentConsole.Attach();
        if (args is ["--check"])
        {
            prepare();
            return AuthoredCheck.Print();
        }
        PlayOptions options;
        try { options = PlayOptions.Parse(args); }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            Console.Error.WriteLine($"{e.Message}\n{PlayOptions.Help}");
            return 2;
        }
        WarmUp.Begin();
        try { return options.Headless ? InMemory(options, app, prepare) : InWindow(options, app, prepare); }
        catch (Exception e) when (e is PlatformNotSupportedException or FileNotFoundException)
        {
            // Who starts the game by its icon sees no console.
            if (options is { Headless: false, Script: null, Shot: null }) WindowHost.Tell(app.Title, e.Message);
            else Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    private static int InWindow(PlayOptions options, AppInfo app, Action prepare)
    {
        using var guide = new Guide(options);
        Device.App = app;
        // A run that ends by itself begins as a new player.
        if (guide.Leads) Folders.Persistent = guide.Folder;
        using var folderLock = new FolderLock(Folders.Persistent);
        if (folderLock.IsRefused)
        {
            if (SecondStart.ShowRunningGame(Folders.Persistent)) return 0;
            WindowHost.Tell(app.Title, $"{app.Title} is already running.");
            return 1;
        }
        prepare();
        if (!HasFirstScene(options)) return 2;
        // The scene's objects are built while the window opens.
        Scenes.Preload(FirstScene(options));
        using var host = new WindowHost(app.Title, options.Size.Width, options.Size.Height, options.FullScreen);
        using var secondStart = new SecondStart(Folders.Persistent, WindowHost.AskToShow);
        Begin(options);
        host.BeforeFrame = guide.NextFrame;
        var exitCode = host.Run();
        return Math.Max(exitCode, guide.Conclude());
    }

    private static int InMemory(PlayOptions options, AppInfo app, Action prepare)
    {
        // Where nothing can be drawn, the run fails only if a picture was asked for.
        var draw = options.Shot != null || HeadlessHost.CanDraw;
        using var host = new HeadlessHost(options.Size.Width, options.Size.Height, draw);
        using var guide = new Guide(options);
        Device.App = app;
        prepare();
        if (!HasFirstScene(options)) return 2;
        Begin(options);
        while (!Game.Quitting)
        {
            guide.NextFrame();
            // Frames take no time here, so the same seed gives the same game only if loads take none either.
            AssetSource.FinishPreloads();
            host.Draws = guide.WantsPicture;
            host.Step();
        }
        return Math.Max(Game.ExitCode, guide.Conclude());
    }

    private static void Begin(PlayOptions options)
    {
        if (options.Language is { } language) Desktop.Current.Languages = [language];
        Launch.Begin(FirstScene(options));
    }

    private static bool HasFirstScene(PlayOptions options)
    {
        if (Scenes.Exists(FirstScene(options))) return true;
        var known = string.Join(", ", Scenes.Names);
        Console.Error.WriteLine($"There is no scene \"{FirstScene(options)}\". These exist: {known}");
        return false;
    }

    private static string FirstScene(PlayOptions options) => options.Scene ?? Scenes.PathOf(0);
}
