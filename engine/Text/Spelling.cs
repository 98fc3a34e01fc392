namespace Kelvo.Engine;

/// <summary>Compares names that may be misspelt.</summary>
internal static class Spelling
{
    /// <summary>
    /// Returns how many letters have to be added, taken away or replaced to make one word of the other. Case does not count.
    /// </summary>
    public static int Slips(string word, string other)
    {
        // Each row holds the slips between one more letter of the word and every beginning of the other word.
        var row = Enumerable.Range(0, other.Length + 1).ToArray();
        for (var i = 0; i < word.Length; i++)
        {
            var next = new int[row.Length];
            next[0] = i + 1;
            for (var j = 0; j < other.Length; j++)
            {
                var isSame = char.ToLowerInvariant(word[i]) == char.ToLowerInvariant(other[j]);
                var replaced = row[j] + (isSame ? 0 : 1);
                var addedOrTaken = Math.Min(row[j + 1], next[j]) + 1;
                next[j + 1] = Math.Min(replaced, addedOrTaken);
            }
            row = next;
        }
        return row[^1];
    }
}
