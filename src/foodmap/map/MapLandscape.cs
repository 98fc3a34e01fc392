using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// Builds the map from the list of games. The map consists of regions side by side, as many as the games need. Each region has a path with
/// places for the icons of the games. A place without a game gets a guest instead. The sky takes the colour of the region in view.
/// </summary>
public sealed class MapLandscape : Script
{
    /// <summary>
    /// The template of each region has the children "Land" and "Things". It also has a child for each parallax layer, with the layer's
    /// name.
    /// </summary>
    public List<Region> regions = [];
    public float regionWidth = 3072;

    /// <summary>The distance from the left edge of the map to the first region.</summary>
    public float margin;

    /// <summary>The places of the icons in each region, counted from the middle of the region.</summary>
    public List<Vector2> places = [];
    public SceneObject icon = null!;

    /// <summary>
    /// The parent of the guests. There is an inactive guest for each place of a region, and it appears if the place has no game.
    /// </summary>
    public Transform guests = null!;
    public Transform ground = null!, games = null!;

    /// <summary>A white glow low in the sky, which takes the colour of the horizon.</summary>
    public Renderer haze = null!;
    public ScrollerManager scroller = null!;
    public ParallaxBackground parallax = null!;

    /// <summary>The copy of "Things" in each region that has games.</summary>
    private readonly List<SceneObject> regionThings = [];

    /// <summary>The distance from the left edge of the map to the middle of the view. The camera always stands at x = 0.</summary>
    private float ViewMiddle => -ground.Position.x;

    protected override void OnWake()
    {
        var names = GamesOrder.Instance.vs;
        var regionCount = Math.Max(1, (names.Count + places.Count - 1) / places.Count);
        // There is a region without games at each end. It is seen in wide windows, and when the child pulls the map past its end.
        for (var index = -1; index <= regionCount; index++) AddRegion(index, regionCount);
        for (var place = 0; place < names.Count; place++) AddIcon(names[place], PlaceAt(place));
        for (var place = names.Count; place < regionCount * places.Count; place++) AddGuest(place);
        scroller.leastWidth = regionCount * regionWidth + 2 * margin;
    }

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } camera) return;
        // The middle of the view is between the middles of two regions. The whole part of progress is the index of the left region, and the
        // fraction is the share of the way to the right region.
        float progress = Math.Clamp((ViewMiddle - MiddleOf(0)) / regionWidth, 0, regionThings.Count - 1);
        var left = RegionAt((int)progress);
        var right = RegionAt((int)progress + 1);
        var share = Mathf.SmoothStep(0, 1, progress % 1);
        camera.Background = Color.Lerp(left.sky, right.sky, share);
        haze.Material!.Color = Color.Lerp(left.horizon, right.horizon, share);
        // Things far from the view are switched off to save time.
        var reach = camera.HalfWidth + regionWidth;
        for (var i = 0; i < regionThings.Count; i++) regionThings[i].SetActive(Math.Abs(MiddleOf(i) - ViewMiddle) < reach);
    }

    private Region RegionAt(int index) => regions[index % regions.Count];
    private float MiddleOf(int region) => margin + (region + 0.5f) * regionWidth;
    private Vector2 PlaceAt(int place) => places[place % places.Count] + new Vector2(MiddleOf(place / places.Count), 0);

    private void AddRegion(int index, int regionCount)
    {
        var template = RegionAt(Math.Clamp(index, 0, regionCount - 1)).template;
        Add(template, "Land", ground, index, rate: 1);
        foreach (var layer in parallax.layers) Add(template, layer.Layer.Name, layer.Layer.Transform, index, layer.ParallaxCoefficient);
        // The regions at the ends have no things, so regionThings[i] belongs to the region with index i.
        if (index >= 0 && index < regionCount) regionThings.Add(Add(template, "Things", ground, index, rate: 1));
    }

    /// <summary>
    /// Copies a part of the template to the region's place in a layer. Each region is a little in front of the region before it, so that it
    /// covers that region's edge.
    /// </summary>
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

    /// <summary>Lets the arrow keys lead from one icon to the other.</summary>
    private static void Join(SceneObject before, SceneObject next)
    {
        before.GetComponent<InputMTButton>()?.TransitionRight = next;
        next.GetComponent<InputMTButton>()?.TransitionLeft = before;
    }

    private void AddGuest(int place)
    {
        // Only the last region has places without a game, so each guest is needed at most once.
        var guest = guests.GetChild(place % places.Count);
        guest.LocalPosition = PlaceAt(place);
        guest.SceneObject.SetActive(true);
    }

    public sealed class Region
    {
        public SceneObject template = null!;
        public Color sky = Color.White, horizon = Color.White;
    }
}
