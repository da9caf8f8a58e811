/*
 * Holds the abbreviations that content assigns and exposes them without setters. Each is null
 * unless content sets it, and there is no default text as for time units.
 */
namespace Zorvik.Localization;

/// <summary>Abbreviations of units.</summary>
public sealed class UnitsLocalization : DataAsset
{
    [Authored]
    internal LocalizedString? _kph;

    [Authored]
    internal LocalizedString? _mph;

    // Stored, but not displayed.
    [Authored]
    internal LocalizedString? _meter;

    [Authored]
    internal LocalizedString? _second;

    public LocalizedString? Kph => _kph;
    public LocalizedString? Mph => _mph;
    public LocalizedString? Meter => _meter;
    public LocalizedString? Second => _second;
}
