namespace Zorvik.Localization;

/// <summary>Abbreviations of units.</summary>
public sealed class UnitsLocalization : DataAsset
{
    [Authored(Optional = true)]
    internal LocalizedString? _kph;

    [Authored(Optional = true)]
    internal LocalizedString? _mph;

    // Stored, but not displayed.
    [Authored(Optional = true)]
    internal LocalizedString? _meter;

    [Authored(Optional = true)]
    internal LocalizedString? _second;

    public LocalizedString? Kph => _kph;
    public LocalizedString? Mph => _mph;
    public LocalizedString? Meter => _meter;
    public LocalizedString? Second => _second;
}
