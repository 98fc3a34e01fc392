using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Fills empty places with foods of different letters, then picks one of these letters. The action finishes when the stack is empty.
/// </summary>
[AlsoNamed("FillPlacesWithFoods")]
public sealed class QJ_ROPE_LoadFoods : MachineAction
{
    public enum Turn { left, right }

    private const float LetterDelay = 0.25f;

    public Var<SceneObject?> stack = new();

    /// <summary>The places for the foods. A food is scaled to fit the 2D box of its place.</summary>
    public List<Var<SceneObject?>> places = [new()];

    /// <summary>One entry for each place. A food whose entry is left out or <see cref="Turn.left"/> is mirrored.</summary>
    public Turn[] turns = [Turn.left];
    public Var<bool> activeFood = true;
    public Var<Vector3> posPastedFood = Vector3.Zero, scalePastedFood = Vector3.One;

    /// <summary>
    /// The letter on the rope, and the duplicate that brings the next letter to the rope. In the scene, the letter on the rope must have a
    /// text, or no letter is ever picked.
    /// </summary>
    public RichTextBase? letter, letterDublicate;
    public Var<bool> canShowDublicate = new();

    /// <summary>
    /// The letters that are turned by <see cref="exceptionStandartRotation"/> and moved to <see cref="exceptionStandartPosX"/>.
    /// </summary>
    public string strLetters = "";
    public float exceptionStandartRotation = -10, standartRotationLetterDuplicate = -58.279f, exceptionStandartPosX = 300;
    public ExceptionsLetters[] exceptionsLetters = [new()];

    /// <summary>After this number of letters, <see cref="finishGame"/> is sent instead of picking another letter.</summary>
    public int countAllGames = 3;
    public string? finishGame;

    /// <summary>These have no effect.</summary>
    public Var<SceneObject?> parentLetter = new(), dieLEFT = new(), dieRIGHT = new();

    private bool wasPasteFood;
    private int countNowGames;

    public override void Update()
    {
        if (stack.Value?.Transform is not { ChildCount: > 0 } pile)
        {
            Finish();
            return;
        }
        for (var i = 0; i < places.Count; i++)
        {
            if (places[i].Value?.Transform is not { ChildCount: 0 } place) continue;
            if (NextFood(pile) is { } food) Put(food, place, turns.ElementAtOrDefault(i));
        }
        // PickLetter removes the text from the rope. QJ_ROPE_GravityRope writes the next text there when the duplicate has arrived.
        var hasLetterOnRope = letter && letter.Text != "";
        if (!wasPasteFood || !hasLetterOnRope) return;
        wasPasteFood = false;
        StartRoutine(PickLetter());
    }

    /// <summary>
    /// The first letter of a food in the game's language. For a food without a <see cref="FoodLangManager"/>, this is the first letter of
    /// its English name.
    /// </summary>
    private static string Initial(SceneObject food)
    {
        var name = food.GetComponent<FoodLangManager>()?.OriginalLetter ?? food.Name;
        return string.Concat(name.ToUpperInvariant().Take(1));
    }

    private List<string> PlacedInitials() => [.. places.Select(place => place.Value.FirstChild()).OfType<SceneObject>().Select(Initial)];

    /// <summary>
    /// Takes the first food of the pile whose letter no placed food has. The foods that lie before it are thrown away.
    /// </summary>
    private Transform? NextFood(Transform pile)
    {
        var taken = PlacedInitials();
        foreach (var food in pile.Children)
        {
            if (!taken.Contains(Initial(food.SceneObject))) return food;
            food.Discard();
        }
        return null;
    }

    private void Put(Transform food, Transform place, Turn turn)
    {
        food.SetParent(place);
        food.LocalPosition = posPastedFood.Value;
        var side = turn == Turn.right ? 1 : -1;
        food.LocalScale = Vector3.Scale(scalePastedFood.Value, new(side, 1, 1));
        food.SceneObject.SetActive(activeFood.Value);
        wasPasteFood = true;
        if (place.GetComponent<BoxCollider2D>() is not { } box) return;
        box.Enabled = true;
        if (FoodMeasure.Of(food.SceneObject) is not { } size) return;
        var shownSize = Vector2.Scale(size, food.WorldScale);
        // The new local scale is calculated from the world scale, for old scenes.
        food.LocalScale = food.WorldScale * FoodMeasure.Fit(shownSize, box.Size);
    }

    private IEnumerator PickLetter()
    {
        yield return Wait.Seconds(LetterDelay);
        if (countNowGames == countAllGames)
        {
            Send(finishGame);
            yield break;
        }
        var initials = PlacedInitials();
        if (!letter || !letterDublicate || initials.Count == 0) yield break;
        countNowGames++;
        letterDublicate.Text = Rng.Pick(initials);
        letter.Text = "";
        Pose(letterDublicate.Text, letter.Transform, letterDublicate.Transform);
        canShowDublicate.Value = true;
    }

    private void Pose(string picked, Transform onRope, Transform duplicate)
    {
        var isException = strLetters.Contains(picked);
        var degrees = isException ? exceptionStandartRotation : 0;
        duplicate.LocalEulerAngles = new(0, 0, standartRotationLetterDuplicate + degrees);
        onRope.LocalEulerAngles = new(0, 0, degrees);
        onRope.LocalPosition = onRope.LocalPosition with { x = isException ? exceptionStandartPosX : 0 };
        foreach (var exception in exceptionsLetters.Where(each => each.letter.Contains(picked)))
        {
            // Only the x is reset for each letter. An added y or z also moves all later letters, for old scenes.
            onRope.LocalPosition += exception.posAdd;
            onRope.LocalEulerAngles = exception.rotation;
        }
    }

    public sealed class ExceptionsLetters
    {
        /// <summary>The letters that get this pose: one letter or several.</summary>
        public string letter = "";
        public Vector3 posAdd, rotation;
    }
}

/// <summary>Branches on whether a text is the letter of a food. Capital and small letters count as equal.</summary>
[AlsoNamed("CompareFoodLetter")]
public sealed class QJ_ROPE_CompareFoodText : InstantAction
{
    public OwnerVar food = new();
    public Var<SceneObject?> textObject = new();
    public string? equalEvent, notEqualEvent;

    protected override void Work()
    {
        var shown = textObject.Value?.GetComponent<RichTextBase>()?.Text;
        var equal = food.Get<FoodLangManager>()?.OriginalLetter.Equals(shown, StringComparison.OrdinalIgnoreCase);
        Send(equal == true ? equalEvent : notEqualEvent);
    }
}
