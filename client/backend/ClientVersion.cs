/*
 * Reads a version from a text and compares versions number by number, so 1.10.0 comes after 1.9.0.
 * SetFromString fills the three properties, which are 0 until then.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Zorvik.Network;

/// <summary>A version of the game: three numbers.</summary>
public sealed partial class ClientVersion : IComparable<ClientVersion>
{
    public int MajorVersion { get; private set; }
    public int MinorVersion { get; private set; }
    public int PatchNumber { get; private set; }

    /// <summary>Finds the version in a text. Returns false and changes nothing if there aren't three numbers.</summary>
    public bool SetFromString(string? text)
    {
        // Takes only the first dotted number: "v1.12.3-beta" gives 1, 12 and 3, but "2.0 of 1.2.3"
        // gives 2 and 0 and fails.
        string[] parts = Numbers().Match(text ?? "").Value.Split('.');
        // A fourth number is ignored.
        if (parts.Length < 3)
            return false;
        MajorVersion = Parse(parts[0]);
        MinorVersion = Parse(parts[1]);
        PatchNumber = Parse(parts[2]);
        return true;

        // A number above 2147483647 becomes 0.
        static int Parse(string part) => int.TryParse(part, NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : 0;
    }

    public int CompareTo(ClientVersion? other) =>
        other is null
            ? 1
            : (MajorVersion, MinorVersion, PatchNumber).CompareTo((other.MajorVersion, other.MinorVersion, other.PatchNumber));

    /// <summary>
    /// ECMAScript limits \d to the digits 0 to 9.
    /// </summary>
    [GeneratedRegex(@"\d+(\.\d+)+", RegexOptions.ECMAScript)]
    private static partial Regex Numbers();
}
