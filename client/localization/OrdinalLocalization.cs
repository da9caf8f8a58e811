namespace Zorvik.Localization;

/// <summary>What stands behind a number that counts places: "st", "nd", "rd", "th".</summary>
public sealed class OrdinalLocalization : DataAsset
{
    /// <summary>For 1, 2, 3 and so on.</summary>
    [Authored] internal LocalizedString[] _numbers = [];

    /// <summary>For all others.</summary>
    [Authored] internal LocalizedString _generic = new();

    public LocalizedString[] Numbers => _numbers;
    public LocalizedString Generic => _generic;
}
