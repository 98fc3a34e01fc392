using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Parents;

/// <summary>The icons of the three games that the child has finished most often, the first one largest.</summary>
[AlsoNamed("FavouriteGames")]
public sealed class QJ_ParentZoneFavouriteGames : Script
{
    public const int Count = 3;

    /// <summary>The scale of each icon, and the side of its mask on a square screen.</summary>
    private static readonly (float scale, float squareScreenMask)[] Sizes = [(1.5f, 369.515f), (1.25f, 323.32565f), (1, 277.13626f)];

    /// <summary>Three places, each with a label as its first child.</summary>
    public SceneObject[] GamePosition = [];

    /// <summary>The folder of the small icons.</summary>
    public string IconsContainerPath = IconsPool.IconsContainerPath + "S/";

    public void CreateIconsOfGames(List<PlayedGame> games)
    {
        for (var i = 0; i < games.Count; i++)
        {
            var place = GamePosition[i];
            var game = IconsPool.Order.vs.IndexOf(games[i].Name);
            if (IconsPool.CreatePicture(IconsContainerPath, game, place.Transform) is not { } icon) continue;
            var (scale, squareScreenMask) = Sizes[i];
            // A wider screen makes the mask larger, but not the icon, for old scenes.
            var maskSide = squareScreenMask * (Camera.Main?.Aspect ?? 1);
            Resize(icon, scale, maskSide);
            MoveLabel(icon.Transform, place.Transform);
            var sizeInWorld = icon.GetComponentInChildren<Renderer>()?.Bounds.Size ?? default;
            // The zone is scaled to the camera's view, and the collider is scaled with it.
            var size = place.Transform.InverseTransformVector(sizeInWorld);
            place.AddComponent<BoxCollider>().Size = size with { z = 1 };
            place.AddComponent<QJ_ParentZoneFavouriteGameButton>().scene = games[i].Name;
        }
    }

    protected override void OnStart()
    {
        PlayRecord.Read();
        var games = PlayRecord.Favourites(Count);
        var first = GamePosition[0].Transform;
        var last = GamePosition[2].Transform.LocalPosition;
        // When there are only one or two games, the row is centred. Two games both stand at the height of the last place.
        if (games.Count == 1) first.LocalPosition = first.LocalPosition with { x = 0 };
        if (games.Count == 2)
        {
            first.LocalPosition = last with { x = -last.x / 2 };
            GamePosition[1].Transform.LocalPosition = last with { x = last.x / 2 };
        }
        foreach (var spare in GamePosition.Skip(games.Count)) spare.SetActive(false);
        CreateIconsOfGames(games);
    }

    private static void Resize(SceneObject icon, float scale, float maskSide)
    {
        icon.Transform.LocalScale = new(scale, scale, 1);
        // Like the map, this also finds a mask that sits on the picture inside the icon.
        if (icon.GetComponentInChildren<IRectangleMask>(includeInactive: true) is not { } mask) return;
        mask.PositionSize = mask.PositionSize with { z = maskSide, w = maskSide };
    }

    /// <summary>Moves the icon's text into the label of the place, and puts the icon's picture into the middle.</summary>
    private static void MoveLabel(Transform icon, Transform place)
    {
        var picture = icon.GetChild(0);
        var label = icon.GetChild(1);
        place.GetChild(0).GetComponent<IText>()?.Text = label.GetComponent<IText>()?.Text ?? "";
        label.SceneObject.SetActive(false);
        picture.LocalPosition = picture.LocalPosition with { y = 0 };
    }
}

/// <summary>When touched, the icon of a favourite game hops, and the name of the game is spoken.</summary>
public sealed class QJ_ParentZoneFavouriteGameButton : ButtonWidget
{
    public string scene = "";
    [NotCopied] public string gameName = "";
    [NotCopied] public AudioClip? audioClip;

    protected override bool DoBreakTouch() => QJ_ParentZoneFeatureClose.WasJustDragged || base.DoBreakTouch();

    protected override void DoTouch()
    {
        base.DoTouch();
        if (GetComponentInChildren<Animation>() is { ClipCount: > 0 } hop) hop.Play(hop[0].Name);
        gameName = $"{GameLanguage.Name.ToLowerInvariant()}/_GAMES/{GamesOrder.SpokenNameOf(scene)}";
        audioClip = JW_SoundLoader.GetAudioclip(gameName);
        Narrator.Hush();
        Audio.PlaySound(audioClip, group_name: Audio.GroupName_Voice);
    }
}
