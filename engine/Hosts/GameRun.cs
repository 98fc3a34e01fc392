namespace Kelvo.Engine;

/// <summary>Runs the game with the options of the command line, in a window or without one.</summary>
public static class GameRun
{
    /// <param name="prepare">Registers the game's types and launch hooks. It is called before the window opens.</param>
    /// <returns>The exit code.</returns>
    public static int Start(string[] args, AppInfo app, Action prepare)
    {
        ParentConsole.Attach();
        if (args is ["--check"]) return Check(prepare);
        PlayOptions options;
        try { options = PlayOptions.Parse(args); }
        catch (FormatException e)
        {
            Console.Error.WriteLine($"{e.Message}\n{PlayOptions.Help}");
            return 2;
        }
        WarmUp.Begin();
        try { return options.Headless ? InMemory(options, app, prepare) : InWindow(options, app, prepare); }
        // The computer cannot draw, or the script that the command line names does not exist.
        catch (Exception e) when (e is PlatformNotSupportedException or FileNotFoundException)
        {
            // A player who starts the game by its icon sees no console, so the message gets a window.
            if (options is { Headless: false, Script: null, Shot: null }) WindowHost.Tell(app.Title, e.Message);
            else Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    /// <summary>What is read may ask for the player's folder, which the check must neither make nor change.</summary>
    private static int Check(Action prepare)
    {
        var folder = Directory.CreateTempSubdirectory("check-").FullName;
        Folders.Persistent = folder;
        try
        {
            prepare();
            return AuthoredCheck.Print();
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    private static int InWindow(PlayOptions options, AppInfo app, Action prepare)
    {
        using var guide = new Guide(options);
        Device.App = app;
        // Runs for a script or a picture must not touch the player's saved games, so they have a folder of their own.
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
        // The first scene loads on other threads while the window opens.
        Scenes.Preload(FirstScene(options));
        using var host = new WindowHost(app.Title, ShapeFor(options, guide));
        using var secondStart = new SecondStart(Folders.Persistent, WindowHost.AskToShow);
        Begin(options);
        host.BeforeFrame = guide.NextFrame;
        var exitCode = host.Run();
        return Math.Max(exitCode, guide.Conclude());
    }

    /// <summary>A player finds the window as it was left. A script or a picture needs the same window each time.</summary>
    private static WindowShape ShapeFor(PlayOptions options, Guide guide)
    {
        if (options.Size == null && !options.FullScreen && !guide.Leads) return WindowShape.Remembered;
        var (width, height) = options.PictureSize;
        return new(width, height, options.FullScreen ? WindowState.FullScreen : WindowState.Free);
    }

    private static int InMemory(PlayOptions options, AppInfo app, Action prepare)
    {
        // On a machine that cannot draw, a run with --shot ends with an error. All other runs go on without pictures.
        var mustDraw = options.Shot != null;
        // The host has a temporary folder of its own for saved games.
        using var host = new HeadlessHost(options.PictureSize.Width, options.PictureSize.Height, draw: mustDraw || HeadlessHost.CanDraw);
        using var guide = new Guide(options);
        Device.App = app;
        prepare();
        if (!HasFirstScene(options)) return 2;
        Begin(options);
        while (!Game.Quitting)
        {
            guide.NextFrame();
            // Frames do not wait for the clock here. Loading in the background would end after a different number of frames in each run,
            // and the same seed would not give the same game.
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
