using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Kelvo.Sounds;

/// <summary>One sound: lines of notes, or a spoken text with lines that tell how its odd words sound.</summary>
public sealed record Recipe(string Name, string? Text, IReadOnlyDictionary<string, string> Options, IReadOnlyList<string> Lines)
{
    /// <summary>This option tells what games say before and after a line. It changes nothing of its sound.</summary>
    public const string Heard = "heard";

    /// <summary>The file and line where it is written.</summary>
    public string Place { get; init; } = "";

    /// <summary>The file below the resources, without extension. A name with a leading slash is its whole path.</summary>
    public string Path => Name.StartsWith('/') ? Name[1..] : $"Sounds/{Name}";

    /// <summary>Changes with all that the sound is made from, and with nothing else.</summary>
    public string Stamp
    {
        get
        {
            var settings = Options.Where(option => option.Key != Heard);
            string[] parts = [Text ?? "", .. settings.Select(o => $"{o.Key}={o.Value}").Order(StringComparer.Ordinal), .. Lines];
            return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', parts))))[..16];
        }
    }

    public bool Has(string option) => Options.ContainsKey(option);

    public double Number(string option, double otherwise) =>
        Options.TryGetValue(option, out var value) ? double.Parse(value, CultureInfo.InvariantCulture) : otherwise;
}
