using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.Platform.ParentalQuiz;

/// <summary>An answer with a normal and an active look. A touch chooses the answer at once, before the touch animation.</summary>
public abstract class ButtonWithToggleableUiElements : ButtonWidget
{
    public List<SceneObject> normalUiElements = [], activeUiElements = [];

    private ParentQuizSwiper? swiper;

    public bool IsActive
    {
        get => activeUiElements is [{ ActiveSelf: true }, ..];
        set
        {
            foreach (var element in activeUiElements) element.SetActive(value);
            foreach (var element in normalUiElements) element.SetActive(!value);
        }
    }

    protected abstract void Choose();

    protected override void DoStart() => swiper = GetComponentInParents<ParentQuizSwiper>();

    // DoTouch runs only after the touch animation. DoBreakTouch runs before the animation, so the answer is chosen here.
    protected override bool DoBreakTouch()
    {
        if (base.DoBreakTouch()) return true;
        // The page moves with the pointer, so a swipe can begin and end on the same button. Such a swipe must not choose the answer.
        if (swiper && swiper.IsSwiping) return true;
        Choose();
        return false;
    }
}

/// <summary>An answer to a question that takes one answer. Choosing it switches off all other answers.</summary>
public abstract class ChildFeatureButton<T, TEvent> : ButtonWithToggleableUiElements where T : Enum where TEvent : Notice<T>, new()
{
    public T feature = default!;
    public TEvent featureSelected = new();

    private static ChildFeatureButton<T, TEvent>[] AvailableButtons => Search.All<ChildFeatureButton<T, TEvent>>(includeInactive: true);

    protected override void Choose()
    {
        featureSelected.Raise(feature);
        foreach (var button in AvailableButtons) button.IsActive = button == this;
    }
}

/// <summary>An answer to a question that takes several answers. Each touch switches the answer on or off.</summary>
public abstract class ToggleChildFeatureButton<T, TEvent> : ButtonWithToggleableUiElements
    where T : Enum where TEvent : Notice<T, bool>, new()
{
    public bool isToggleOn;
    public T feature = default!;
    public TEvent featureSelected = new();

    protected override void DoAwake() => IsActive = isToggleOn;

    protected override void Choose()
    {
        isToggleOn = !isToggleOn;
        IsActive = isToggleOn;
        featureSelected.Raise(feature, isToggleOn);
    }
}

public sealed class GenderEvent : Notice<Gender>;
public sealed class AgeEvent : Notice<Age>;
public sealed class TopicsEvent : Notice<Topic, bool>;
public sealed class LevelReadingEvent : Notice<LevelReading, bool>;
public sealed class ChildPreferencesEvent : Notice<ChildPreference, bool>;

public sealed class GenderButton : ChildFeatureButton<Gender, GenderEvent>;
public sealed class AgeButton : ChildFeatureButton<Age, AgeEvent>;

public sealed class ToggleTopicsButton : ToggleChildFeatureButton<Topic, TopicsEvent>;
public sealed class ToggleLevelReadingButton : ToggleChildFeatureButton<LevelReading, LevelReadingEvent>;
public sealed class ToggleChildPreferencesButton : ToggleChildFeatureButton<ChildPreference, ChildPreferencesEvent>;
