using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>The three-letter codes by which the older maps name their games.</summary>
internal static class GameCodes
{
    /// <summary>The codes of the windows of a map strip, in their usual order.</summary>
    public static readonly OrderedDictionary<string, string> Strip = Table(
        "NUM=NUMBER_CAKE FUN=FUN_SHOOTING ROL=ROLLER_COASTER MAG=MAGIC_GARDEN TEL=TELEPHONE CAF=CAFE MAK=LETS_MAKE_COOKIES SHO=SHOP "
        + "SPA=SPACEPORT KIT=FUN_KITCHEN LIF=LIFEGUARDS ELE=JOLLY_ELEVATOR PIZ=PIZZA FAC=FACTORY TRI=SPACE_TRIP");

    public static readonly OrderedDictionary<string, string> Icons = Table(
        "IDP=ISLAND_PLANE IDW=ISLAND_UNDERWATER SRH=SUPERHERO SDH=SANDWICH JYR=JELLY_ROPE TEF=TONGUE_FOOD FAS=FIND_AND_SHOW "
        + "MHS=MUSHROOMS CFE=CAFE WRC=WINTER_CANNON PTS=PAINT_STATION CKE=CAKE WHS=WASH_STATION PNE=PHONE UWC=UNDERWATER_CANNON "
        + "GSS=GAS_STATION FOC=FACTORY_OF_COOKIES IDC=ISLAND_CAR BHC=BEACH_CANNON");

    private static OrderedDictionary<string, string> Table(string pairs) =>
        new(pairs.Split(' ').Select(pair => KeyValuePair.Create(pair[..3], pair[4..])));
}

/// <summary>Gives the name of an icon's scene. The icon's name is the code of its game.</summary>
public sealed class ZJ_MapSetGameName : InstantAction
{
    public OwnerVar goIco = new();
    public Var<string> nameLong = new();

    protected override void Work()
    {
        if (goIco.Value is { } icon && GameCodes.Icons.TryGetValue(icon.Name, out var scene)) nameLong.Value = scene;
    }
}

/// <summary>Sets the text of an icon's label to the name of the icon's game.</summary>
public sealed class ZJ_MAP_SetIconString : Script
{
    public LocalizedText? _localize;
    public string _nameIcoContent = "";

    protected override void OnStart()
    {
        if (GetComponent<LocalizedText>() is { } own) _localize = own;
        // The window's last child is the icon's content, and its name is the game's code.
        _nameIcoContent = Transform.Parent?.Parent?.Children.Last().Name ?? "";
        // These three games have no label of their own.
        var scene = _nameIcoContent is "FAS" or "MHS" or "FOC" ? null : GameCodes.Icons.GetValueOrDefault(_nameIcoContent);
        _localize?.Term = "Texts/" + (scene ?? "NEW_APP");
    }
}

/// <summary>
/// Brings the windows of a map strip into the stored order. If the last index is higher than usual, the strip becomes wider. The action
/// finishes only if the last index is the usual one.
/// </summary>
public sealed class Omnix_MapIconsSettings : MachineAction
{
    private const int UsualLastIndex = 9;

    /// <summary>
    /// A wider strip opens its windows from this index on. The windows 8 and 9 are among them, because scenes may hide them.
    /// </summary>
    private const int FirstOpenedIndex = 8;

    /// <summary>How far the strip moves, and how much wider it gets, for each window after the usual last one.</summary>
    private const float MovePerWindow = 110, WidthPerWindow = 200;

    public Var<int> maxGameIndex = new();

    public static IReadOnlyDictionary<string, string> defaultGamesOrder => GameCodes.Strip;

    public override void Enter()
    {
        var scenes = StoredOrder().Take(Owner.Transform.ChildCount);
        foreach (var (place, scene) in scenes.Index())
        {
            var window = Owner.Transform.GetChild(place);
            if (window.Name != scene) Swap(window.FindDescendant("MASK"), Owner.Transform.FindDescendant(scene)?.FindDescendant("MASK"));
        }
        if (maxGameIndex.Value == UsualLastIndex) Finish();
        else if (maxGameIndex.Value > UsualLastIndex) Widen(maxGameIndex.Value);
    }

    /// <summary>
    /// The scenes in the stored order. The last three characters of each entry are the code. A broken or repeated code ends the list. An
    /// unknown code is skipped.
    /// </summary>
    private static IEnumerable<string> StoredOrder()
    {
        HashSet<string> seen = [];
        return PlayerPrefs.GetString("Omnix/GamesOrder").Split('_')
            .TakeWhile(code => code.Length >= 3 && seen.Add(code[^3..]))
            .Select(code => GameCodes.Strip.GetValueOrDefault(code[^3..])).OfType<string>();
    }

    /// <summary>The windows stay where they are and exchange their pictures, names and labels.</summary>
    private static void Swap(Transform? picture1, Transform? picture2)
    {
        if (picture1?.Parent is not { } window1 || picture2?.Parent is not { } window2) return;
        (picture1.Position, picture2.Position) = (picture2.Position, picture1.Position);
        picture1.SetParent(window2);
        picture2.SetParent(window1);
        (window1.SceneObject.Name, window2.SceneObject.Name) = (window2.SceneObject.Name, window1.SceneObject.Name);
        if (Label(window1) is { } label1 && Label(window2) is { } label2) (label1.Term, label2.Term) = (label2.Term, label1.Term);

        static LocalizedText? Label(Transform window) => window.FindDescendant("Text")?.GetComponent<LocalizedText>();
    }

    private static void Open(Transform row, int last)
    {
        foreach (var part in row.Children.Take(FirstOpenedIndex..(last + 1))) part.SceneObject.SetActive(true);
    }

    private void Widen(int last)
    {
        Open(Owner.Transform, last);
        if (Owner.Transform.FindDescendant("CONNECTORS") is { } connectors) Open(connectors, last);
        // A map enters this state again after each game. The strip may then have its full width already.
        var room = Owner.Remembered<Room>();
        var furtherWindows = last - room.LastIndex;
        if (furtherWindows <= 0 || Owner.Transform is not Rectangle strip) return;
        room.LastIndex = last;
        strip.AnchoredPosition += new Vector2(furtherWindows * MovePerWindow, 0);
        strip.SizeDelta += new Vector2(furtherWindows * WidthPerWindow, 0);
    }

    /// <summary>Keeps the index of the last window for which the strip is wide enough.</summary>
    private sealed class Room
    {
        public int LastIndex = UsualLastIndex;
    }
}

/// <summary>Places one icon each time it runs. Each column gets two icons, and the icons take the heights in turn.</summary>
public sealed class ZJ_SetIcoPosition : InstantAction
{
    private const int MostHeights = 4;

    /// <summary>The width of the columns grows with the screen's aspect, but long phones have a factor of their own.</summary>
    private const float LongPhoneAspect = 2.16f, LongPhoneFactor = 1.7f;

    public OwnerVar sceneObject = new();
    // The action reads these again at the next icon, so it also keeps those that the graph leaves out.
    public Var<float> icoStep = 0f, posX = 0f, aspect = 0f;

    /// <summary>Only the first four heights count. Without heights, each icon keeps its own.</summary>
    public ArrayVar<float> yPosForIco = new();
    public Var<int> icoCounter = 0, counterYpos = 0;

    /// <summary>The row of the first icon. It is 0 unless the graph begins with another height.</summary>
    private int firstRow;

    protected override void Work()
    {
        var isFirstIcon = aspect.Value == 0;
        if (isFirstIcon && Camera.Main is { } camera)
        {
            aspect.Value = camera.Aspect;
            var isLongPhone = camera.Aspect >= LongPhoneAspect;
            icoStep.Value *= isLongPhone ? LongPhoneFactor : camera.Aspect;
            posX.Value = icoStep.Value / 2;
        }

        // After the last height, the graph's counter of rows keeps its value. The row then follows from the number of icons, because each
        // icon may have a graph of its own, and the graphs share only the counters.
        var heights = Math.Min(yPosForIco.Length, MostHeights);
        var graphCounts = counterYpos.Value < heights;
        if (graphCounts) firstRow = counterYpos.Value - icoCounter.Value;
        var row = Math.Max(0, firstRow + icoCounter.Value);
        if (icoCounter.Value > 0 && icoCounter.Value % 2 == 0) posX.Value += icoStep.Value;
        if (sceneObject.Value?.Transform is { } icon)
        {
            var height = heights > 0 ? yPosForIco[row % heights] : icon.LocalPosition.y;
            icon.LocalPosition = new(posX.Value, height, -100);
        }
        icoCounter.Value++;
        if (graphCounts) counterYpos.Value++;
    }
}

/// <summary>Builds a strip of eight windows and moves one game's icon into each window.</summary>
public sealed class ZJ_SetMapJD4 : InstantAction
{
    private const int MostPlaces = 4, MostColors = 6;
    private const float RoomAfterLastWindow = 220;

    private static readonly string[] Order = ["WHS", "TEF", "SRH", "PNE", "JYR", "IDC", "WRC", "UWC"];

    public OwnerVar goEtalonWnd = new(), goParent = new();

    /// <summary>The places in a group of windows, at most four. Without places, a group has one window.</summary>
    public ArrayVar<Vector3> arrPos = new();

    /// <summary>The windows have these colours in turn, at most six. Without colours, they keep the colour of the template.</summary>
    public ArrayVar<Color> arrColors = new();

    /// <summary>These two fields have no effect.</summary>
    public Var<string> strGgamesOrder = new(), strCrossWinNumbers = new();
    public Var<SceneObject?> gameIcoContainer = new();

    /// <summary>The distance from one group of windows to the next.</summary>
    public float X = 980;

    protected override void Work()
    {
        if (goEtalonWnd.Value is not { } template || goParent.Value?.Transform is not { } parent) return;
        // A map enters this state again after each game. The icons are in their windows then, and the strip is in its place.
        if (!gameIcoContainer.Value.GetChildByName(Order[0])) return;
        for (var i = 0; i < Order.Length; i++)
        {
            // The windows end at the first missing icon.
            if (gameIcoContainer.Value.GetChildByName(Order[i]) is not { } icon) break;
            var window = SceneObject.Clone(template, parent).Transform;
            window.SceneObject.Name = template.Name + i;
            window.LocalPosition = PlaceOf(i);
            window.SceneObject.SetActive(true);
            var background = window.GetChild(2).GetChild(1);
            var colors = Math.Min(arrColors.Length, MostColors);
            if (colors > 0) background.GetComponent<Renderer>()?.Material?.Color = arrColors[i % colors];
            var label = window.GetChild(1).GetChild(1);
            PutInto(window, icon.Transform);
            // The label's script reads the icon's name when the script starts, so the script is enabled only now.
            label.GetComponent<ZJ_MAP_SetIconString>()?.Enabled = true;
        }
        // The strip always has the length of eight windows, even if some are missing.
        var length = PlaceOf(Order.Length - 1).x + RoomAfterLastWindow;
        (parent as Rectangle)?.SetSize(axis: 0, length);
        // A smaller z brings the strip closer to the camera.
        parent.Position += new Vector3(0, 0, -300);
    }

    private static void PutInto(Transform window, Transform icon)
    {
        icon.SetParent(window);
        icon.LocalPosition = new(0, 0, -150);
        icon.LocalScale = Vector3.One;
        icon.LocalRotation = Quaternion.Identity;
    }

    private Vector3 PlaceOf(int window)
    {
        var places = Math.Clamp(arrPos.Length, 1, MostPlaces);
        var first = arrPos.Length > 0 ? arrPos[window % places] : Vector3.Zero;
        var group = window / places;
        return first + new Vector3(group * X, 0, 0);
    }
}
