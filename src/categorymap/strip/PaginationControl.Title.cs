using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>
/// This part shows the strip's current category with a title, a large picture and a colour of the background, and speaks the category's
/// name.
/// </summary>
public sealed partial class PaginationControl
{
    private const float PictureY = 190, PictureLowY = 65, HideSeconds = 0.12f, TitleSeconds = 0.24f, PictureSeconds = 0.37f;
    private static readonly Vector3 Hidden = new(0, 0, 1);

    /// <summary>The parent of the large picture.</summary>
    public SceneObject Icon = null!;
    /// <summary>The plate whose first child is the title.</summary>
    public SceneObject Button = null!;
    /// <summary>The background, whose material has a left and a right colour.</summary>
    public SceneObject? bc;
    /// <summary>The light behind the large picture.</summary>
    public SceneObject? bc2;
    /// <summary>The list of games. Null stands for the shared list.</summary>
    public GamesOrder? gamesOrder;
    /// <summary>The title's materials, in the order of the categories. For further categories, the title keeps its material.</summary>
    public List<Material> matList = [];
    /// <summary>The seconds from the beginning of a drag until the title disappears.</summary>
    public float anim1Delay;
    /// <summary>The seconds from the choice of a category until the old title disappears.</summary>
    public float animFullDelay = 0.2f;
    /// <summary>When the old title disappears, it takes one and a half times these seconds until the new title appears.</summary>
    public float anim2Delay = 0.35f;
    public float changeColorDelay = 0.1f, changeColorDuration = 0.5f;

    private Tween? change, blend;

    /// <summary>False from a change of the category until its title begins to appear.</summary>
    public bool canScrollAnim => change == null || change.Done;

    private GamesOrder Order => gamesOrder ?? IconsPool.Order;

    private static void Click()
    {
        var sound = JW_SoundLoader.GetAudioclip("MENU/for_menu", out var group);
        Audio.PlaySound(sound, group_name: group);
    }

    private void ShowAtOnce()
    {
        Dress();

        // No category was shown before, so both sides of the background get the same colour, whatever the direction is.
        ChangeColor(comesFromRight: true, seconds: 0);
    }

    private void HideTitle(float delay)
    {
        change?.Stop();
        Tweens.Stop(Icon.Transform);
        Tweens.Stop(Button.Transform);
        // This variable tells graphs whether the title is shown.
        Globals.Set("Omnix/ResetPagination", false);
        bc2?.GetComponent<Renderer>()?.Enabled = false;
        Icon.Transform.MoveLocalYTo(PictureLowY, HideSeconds).After(delay).With(Ease.InBack);
        Icon.Transform.ScaleTo(Hidden, HideSeconds).After(delay).With(Ease.InBack);
        Button.Transform.ScaleTo(Hidden, HideSeconds).After(delay).With(Ease.OutSine);
    }

    private void ShowChange(bool comesFromRight)
    {
        HideTitle(animFullDelay);
        if (prevObj != curItem) ChangeColor(comesFromRight, changeColorDuration);
        // The old title takes HideSeconds to shrink away, so the new title never appears sooner than that.
        change = new Sequence().Wait(animFullDelay + Math.Max(1.5f * anim2Delay, HideSeconds)).Then(ShowTitle).For(this);
    }

    private void ShowTitle()
    {
        Dress();
        Button.Transform.ScaleTo(Vector3.One, TitleSeconds).With(Ease.OutBack);
        Icon.Transform.ScaleTo(Vector3.One, PictureSeconds).With(Ease.OutBack);
        Icon.Transform.MoveLocalYTo(PictureY, PictureSeconds).With(Ease.OutBack);
        // While a game opens, its own name is being said.
        if (!SceneManager.IsLoading) Narrator.Say("_CATEGORIES/" + curItem!.Name);
    }

    /// <summary>
    /// Gives the title and the large picture the text, picture and colours of the current category.
    /// </summary>
    private void Dress()
    {
        var index = Order.category.IndexOf(curItem!.Name);
        var title = Button.Transform.GetChild(0);
        title.GetComponent<LocalizedText>()?.Term = curItem.GetComponentInChildren<LocalizedText>()?.Term ?? "";
        if (matList.ElementAtOrDefault(index) is { } look) title.GetComponent<RichTextBase>()?.SharedFontMaterial = look;
        bc2?.GetComponent<Renderer>()?.Enabled = true;
        Globals.Set("Omnix/ResetPagination", true);
        if (Icon.GetComponentInChildren<Picture>() is not { } picture || curItem.GetComponentInChildren<Picture>() is not { } small) return;
        picture.Show(small.File, small.Part);
        var place = Order.iconPos.ElementAtOrDefault(index);
        picture.Transform.LocalPosition = new(place.x, place.y, -1);
        Tint(picture, curItem.Name);
    }

    /// <summary>Gives a picture the hue and the brightness that the list of games has for its category.</summary>
    private void Tint(Picture? picture, string category)
    {
        var index = Order.category.IndexOf(category);
        if (!picture || index < 0 || index >= Order.colorsInHSV.Count) return;
        if (picture.Material?.Has("_H") != true) picture.Material = new(Shader.Find("SVG/Complex/HSV")!);
        picture.Material!.SetFloat("_H", Order.colorsInHSV[index].x);
        picture.Material.SetFloat("_V", Order.colorsInHSV[index].y);
    }

    /// <summary>Lets the current category's colour wipe over the background, from the side from which the category's page comes.</summary>
    private void ChangeColor(bool comesFromRight, float seconds)
    {
        if (bc?.GetComponent<Renderer>()?.Material is not { } material) return;
        var from = ColorOf(prevObj ?? curItem!);
        var to = ColorOf(curItem!);
        material.SetColor("_ColorLeft", comesFromRight ? from : to);
        material.SetColor("_ColorRight", comesFromRight ? to : from);
        // The slider is the share of the background that has the left colour.
        var start = comesFromRight ? 1 : 0;
        material.SetFloat("_Slider", start);
        blend?.Stop();
        if (seconds > 0) blend = material.FloatTo("_Slider", 1 - start, seconds).After(changeColorDelay).With(Ease.Linear);
    }

    private Color ColorOf(SceneObject tile) => Order.ColorOf(tile.Name);
}
