namespace JollyDish.Tests;

public class FolderOrderTests
{
    private static readonly string[] Order =
    [
        "core", "raster", "analytics", "remote", "app", "graphics", "widgets",
        "scenario", "content", "actions", "meshes", "pipes", "hinthand", "colouring", "tracing",
        "parents", "ads", "crosspromo", "shell", "appflow", "foodmap", "categorymap", "games", "devtools", "older",
    ];

    [Fact]
    public void A_folder_uses_only_the_folders_before_it_and_no_game_uses_another()
    {
        var faults = new List<string>();
        foreach (var type in GameTypes.All)
        {
            var home = new Home(GameTypes.FileOf(type));
            // The program starts in the files that lie beside the folders. They may use all of them.
            if (!home.File.Contains('/')) continue;
            Assert.Contains(home.Folder, Order);
            foreach (var used in GameTypes.UsedBy(type))
            {
                var other = new Home(GameTypes.FileOf(used));
                if (!home.MayUse(other)) faults.Add($"{home.File} uses {used.Name} of {other.File}");
            }
        }
        Assert.True(faults.Count == 0, $"Let the earlier folder own an interface or event, or move the type:\n{string.Join('\n', faults)}");
    }

    private sealed record Home(string File)
    {
        public string Folder => File.Split('/')[0];
        private int Rank => Array.IndexOf(Order, Folder);

        /// <summary>The game whose own code this is. Null for all other code, also for that in <c>games/frame</c>.</summary>
        private string? Game => File.Split('/') is ["games", not "frame" and var game, _, ..] ? game : null;

        public bool MayUse(Home other) => other.Rank <= Rank && (Game == null || other.Game == null || Game == other.Game);
    }
}
