/*
 * Carries the version of the input code and reads the engine's version from the device's version
 * text. The comparison operators go through CompareTo, which ranks by Major first and looks at a
 * later part only when the earlier ones are equal.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Zorvik.Inputs;

/// <summary>A version number with four parts.</summary>
public readonly partial record struct VersionInfo(int Major, int Minor = 0, int Patch = 0, int Build = 0) : IComparable<VersionInfo>
{
    public static VersionInfo ZorvikInputVersion() => new(1, 4, 4, 236);

    public static VersionInfo EngineVersion()
    {
        Match match = ThreeNumbers().Match(Device.EngineVersion);
        // Whatever follows the third number is dropped: "2021.3.5f1" gives 2021.3.5 with Build 0.
        // Text that does not start with three dotted numbers gives 0.0.0, which ranks below any
        // real version.
        return match.Success ? new VersionInfo(Number(1), Number(2), Number(3)) : default;

        int Number(int group) => int.Parse(match.Groups[group].ValueSpan, CultureInfo.InvariantCulture);
    }

    public int CompareTo(VersionInfo other) => (Major, Minor, Patch, Build).CompareTo((other.Major, other.Minor, other.Patch, other.Build));

    public static bool operator <(VersionInfo a, VersionInfo b) => a.CompareTo(b) < 0;

    public static bool operator >(VersionInfo a, VersionInfo b) => a.CompareTo(b) > 0;

    public static bool operator <=(VersionInfo a, VersionInfo b) => a.CompareTo(b) <= 0;

    public static bool operator >=(VersionInfo a, VersionInfo b) => a.CompareTo(b) >= 0;

    public override string ToString() => Build == 0 ? $"{Major}.{Minor}.{Patch}" : $"{Major}.{Minor}.{Patch}b{Build}";

    [GeneratedRegex(@"^(\d+)\.(\d+)\.(\d+)")]
    private static partial Regex ThreeNumbers();
}
