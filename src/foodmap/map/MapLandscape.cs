using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// Lays the map out from the list of games: regions side by side, as many as the games need, and an icon on each place of their path.
/// A place without a game gets a guest instead. The sky takes the colour of the region in view.
/// </summary>
public sealed class MapLandscape : Script
{
    /// <summary>Each has the children "Land" and "Things", and one for every parallax layer, named like it.</summary>
    public List<Region> regions = [];
    public float regionWidth = 3072;

    /// <summary>The place on the strip at which the first region begins.</summary>
    public float margin;

    /// <summary>The places of the icons, counted from the middle of their region.</summary>
    public List<Vector2> places = [];
    public SceneObject icon = null!;

    /// <summary>Its inactive children take the free places: one for each place of a region.</summary>
    public Transform guests = null!;
    public Transform ground = null!, games = null!;

    /// <summary>A white glow low in the sky, which takes the colour of the horizon.</summary>
    public Renderer haze = null!;
    public ScrollerManager scroller = null!;
    public ParallaxBackground parallax = null!;

    private readonly List<SceneObject> things = [];

    private float Scroll => -ground.Position.x;

    protected override void OnWake()
    {
        PlayRecord.Read();
        var names = GamesOrder.Instance.vs;
        var regionCount = Math.Max(1, (names.Count + places.Count - 1) / places.Count);
        // An empty region lies on each side, since wide windows and a strip that is pulled over its end look that far.
        for (var index = -1; index <= regionCount; index++) AddRegion(index, regionCount);
        for (var place = 0; place < names.Count; place++) AddIcon(names[place], PlaceAt(place));
        for (var place = names.Count; place < regionCount * places.Count; place++) AddGuest(place);
        scroller.leastWidth = regionCount * regionWidth + 2 * margin;
    }

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } camera) return;
        var at = Math.Clamp((Scroll - MiddleOf(0)) / regionWidth, 0, things.Count - 1);
        var left = RegionAt((int)at);
        var right = RegionAt((int)at + 1);
        var share = Mathf.SmoothStep(0, 1, at % 1);
        camera.Background = Color.Lerp(left.sky, right.sky, share);
        haze.Material!.Color = Color.Lerp(left.horizon, right.horizon, share);
        // Things far from the view cost nothing.
        var reach = camera.HalfWidth + regionWidth;
        for (var i = 0; i < things.Count; i++) things[i].SetActive(Math.Abs(MiddleOf(i) - Scroll) < reach);
    }

    private Region RegionAt(int index) => regions[index % regions.Count];
    private float MiddleOf(int region) => margin + (region + 0.5f) * regionWidth;
    private Vector2 PlaceAt(int place) => places[place % places.Count] + new Vector2(MiddleOf(place / places.Count), 0);

    private void AddRegion(int index, int regionCount)
    {
        var template = RegionAt(Math.Clamp(index, 0, regionCount - 1)).template;
        Add(template, "Land", ground, index, rate: 1);
        foreach (var layer in parallax.layers) Add(template, layer.Layer.Name, layer.Layer.Transform, index, layer.ParallaxCoefficient);
        if (index >= 0 && index < regionCount) things.Add(Add(template, "Things", ground, index, rate: 1));
    }

    /// <summary>Each region lies a little nearer than the one before it, whose edge it covers.</summary>
    private SceneObject Add(SceneObject template, string part, Transform layer, int index, float rate)
    {
        var copy = Clone(template.Transform.Find(part)!.SceneObject, layer);
        copy.Transform.LocalPosition += new Vector3(MiddleOf(index) * rate, 0, -index);
        return copy;
    }

    private void AddIcon(string game, Vector2 place)
    {
        var copy = Clone(icon, games);
        copy.Name = game;
        copy.Transform.LocalPosition = place;
        foreach (var picture in copy.GetChildByName("MAIN_CAP")!.GetComponentsInChildren<Picture>())
            picture.Show(GamesOrder.IconOf(game), picture.Part);
        if (scroller.lastGame is { } before) Join(before, copy);
        scroller.gameIconNamesPosition[game] = place.x;
        scroller.firstGame ??= copy;
        scroller.lastGame = copy;
    }

    /// <summary>The arrow keys follow the path.</summary>
    private static void Join(SceneObject before, SceneObject next)
    {
        before.GetComponent<InputMTButton>()?.TransitionRight = next;
        next.GetComponent<InputMTButton>()?.TransitionLeft = before;
    }

    private void AddGuest(int place)
    {
        var guest = guests.GetChild(place % places.Count);
        guest.LocalPosition = PlaceAt(place);
        guest.SceneObject.SetActive(true);
    }

    public sealed class Region
    {
        public SceneObject template = null!;
        public Color sky, horizon = Color.White;
    }
}
