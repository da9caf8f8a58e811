namespace Zorvik.Localization;

/// <summary>What stands behind a number that counts places: "st", "nd", "rd", "th".</summary>
public sealed class OrdinalLocalization : DataAsset
{
    /// <summary>Forms for 1, 2, 3 and so on.</summary>
    [Authored] internal LocalizedString[] _numbers = [];

    /// <summary>The form for all other numbers.</summary>
    [Authored] internal LocalizedString _generic = new();

    public LocalizedString[] Numbers => _numbers;
    public LocalizedString Generic => _generic;
}
