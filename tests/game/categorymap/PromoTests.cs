using Autofac;
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.CategoryMap;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Shell;

namespace JollyDish.Tests.CategoryMap;

public class PromoTests : CategoryMapTest
{
    [Theory]
    [InlineData(0, "COUNTING 0, LETTERS 1, PUZZLES 0")]
    [InlineData(1, "")]
    public void The_pages_share_the_promo_icons_in_turn_beginning_with_the_current_one(int switchedOff, string placed)
    {
        PlayerPrefs.SetInt("Omnix/CrossPromoDisable", switchedOff);
        CategoryOrder.Current = "COUNTING";
        ProjectContext.Prepare();
        Launch.Project = () => Context.InstallProject(
            new ToolkitBootstrap(), new ServicesInstaller(), new SoundInstaller(), new PlumkinsInstaller(), new TwoIcons());
        Launch.Begin(Icons);
        Arrive(Icons);
        var slots =
            from guard in Search.All<Map_CrossScrollConnection>(includeInactive: true)
            select $"{guard.GetComponentInParents<SetIconsPositions>(includeInactive: true)!.Name} {guard.Transform.Parent!.Name}";
        Assert.Equal(placed, string.Join(", ", slots.Order()));
        AssertSilent();
    }

    private sealed class TwoIcons : ICrossManager, IInstaller
    {
        public bool IsAnyIconAnimationPlaying => false;

        public void Install(ContainerBuilder bindings) => bindings.Instance<ICrossManager>(this);
        public void EnableMultipleIconCopies(bool enable) { }
        public void SetNumberOfPromosForLanguage(VornAppUILang language, int count) { }
        public void LoadPromoForCurrentLanguage() { }
        public void RemoveAllActiveIcons() { }
        public void ChangedLanguage() { }
        public int CountIconsForCurrentLanguage() => 2;
        public IPromoIconCopy GetIconCopyByIndex(int index) => new Copy(Child(new($"{index}"), "TOUCH_CTRL").Transform.Parent!.SceneObject);
    }

    private sealed record Copy(SceneObject SceneObject) : IPromoIconCopy
    {
        public int PositionForAnalytics { get; set; }

        public void SetParent(Transform parent, bool reset) => SceneObject.Transform.SetParent(parent, !reset);
        public void SetPosition(Vector3 position, bool local) { }
        public void SetSize(Vector3 size) { }
    }
}
