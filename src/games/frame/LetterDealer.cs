using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Puts the letters of a name into random empty slots, and fills the other slots with random other letters. No letter is put in twice.
/// </summary>
/// <param name="keepsLetters">Whether letters that are already in the slots stay there.</param>
public abstract class LetterDealer(bool keepsLetters) : InstantAction
{
    /// <summary>The letters A to Y, for a graph that gives no alphabet. Z is left out because old scenes never got a Z.</summary>
    private static readonly string[] Capitals = [.. Enumerable.Range('A', 25).Select(code => $"{(char)code}")];

    public Var<string> nameFood = "";
    public Var<int> countRandomLatter = new();

    /// <summary>
    /// Usually the name is a single letter. The action stores here into which slot it has put this letter. If the name has several letters,
    /// the one that was put in last counts.
    /// </summary>
    public Var<int> numTrueLatter = new();
    public ArrayVar langueLatterArray = new();
    public ArrayVar<string> arrayRandomLatter = new();
    public string? sizeOutOfRangeEvent;

    protected override void Work()
    {
        if (!keepsLetters) arrayRandomLatter.Clear();
        if (countRandomLatter.Value < 0)
        {
            Log.Error($"Size out of range: {countRandomLatter.Value}");
            Send(sizeOutOfRangeEvent);
            return;
        }
        arrayRandomLatter.Length = countRandomLatter.Value;
        var slots = arrayRandomLatter.Items;
        foreach (var letter in nameFood.Value.Replace(" ", "").Select(char.ToString))
        {
            if (slots.Contains(letter)) continue;
            var empty = EmptySlots();
            if (empty.Length == 0) break;
            var slot = Rng.Pick(empty);
            slots[slot] = letter;
            numTrueLatter.Value = slot;
        }
        var alphabet = langueLatterArray.Length > 0 ? langueLatterArray.Select(letter => $"{letter}") : Capitals;
        foreach (var unfilled in EmptySlots())
        {
            string[] unused = [.. alphabet.Except(slots)];
            if (unused.Length > 0) slots[unfilled] = Rng.Pick(unused);
            else Log.Info($"no letter is left for slot {unfilled}");
        }
    }

    private int[] EmptySlots() => [.. Enumerable.Range(0, arrayRandomLatter.Length).Where(i => arrayRandomLatter.Items[i] is null or "")];
}
