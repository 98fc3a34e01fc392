using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Deals the letters among which a child looks for the right one. The right letter gets a random empty slot, and random other letters fill
/// the other slots. No letter is put in twice.
/// </summary>
/// <param name="keepsLetters">Whether letters that are already in the slots stay there.</param>
public abstract class LetterDealer(bool keepsLetters) : InstantAction
{
    /// <summary>The letters A to Y, for a graph that gives no alphabet. Z is left out, for old scenes.</summary>
    private static readonly string[] Capitals = [.. Enumerable.Range('A', 25).Select(code => $"{(char)code}")];

    /// <summary>The right letter. A text with several letters is also possible, and then each of them gets a slot.</summary>
    public Var<string> nameFood = "";

    /// <summary>The number of slots. Without a number, the present slots are filled.</summary>
    public Var<int> countRandomLatter = new();

    /// <summary>Gets the slot of the right letter, or of the last one that was put in.</summary>
    public Var<int> numTrueLatter = new();
    public ArrayVar langueLatterArray = new();
    public ArrayVar<string> arrayRandomLatter = new();
    public string? sizeOutOfRangeEvent;

    protected override void Work()
    {
        var count = countRandomLatter.Or(arrayRandomLatter.Length);
        if (!keepsLetters) arrayRandomLatter.Clear();
        if (count < 0)
        {
            Log.Error($"Size out of range: {count}");
            Send(sizeOutOfRangeEvent);
            return;
        }
        arrayRandomLatter.Length = count;
        PutInRightLetters();
        FillOtherSlots();
    }

    private void PutInRightLetters()
    {
        var slots = arrayRandomLatter.Items;
        foreach (var letter in nameFood.Value.Replace(" ", "").Select(char.ToString))
        {
            if (slots.Contains(letter)) continue;
            var empty = EmptySlots();
            if (empty.Length == 0) return;
            var slot = Rng.Pick(empty);
            slots[slot] = letter;
            numTrueLatter.Value = slot;
        }
    }

    private void FillOtherSlots()
    {
        var slots = arrayRandomLatter.Items;
        var alphabet = langueLatterArray.Length > 0 ? langueLatterArray.Select(letter => $"{letter}") : Capitals;
        foreach (var unfilled in EmptySlots())
        {
            // A letter that the graph lists twice comes twice as often.
            string[] unused = [.. alphabet.Where(letter => !slots.Contains(letter))];
            if (unused.Length > 0) slots[unfilled] = Rng.Pick(unused);
            else Log.Info($"no letter is left for slot {unfilled}");
        }
    }

    private int[] EmptySlots() => [.. Enumerable.Range(0, arrayRandomLatter.Length).Where(i => arrayRandomLatter.Items[i] is null or "")];
}
