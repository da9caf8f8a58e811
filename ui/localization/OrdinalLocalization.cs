namespace Zorvik.Localization;

/// <summary>Suffixes of ordinal numbers: "st", "nd", "rd", "th".</summary>
public sealed class OrdinalLocalization : DataAsset
{
    /// <summary>Suffixes for 1, 2, 3 and so on.</summary>
    [Authored]
    internal LocalizedString[] _numbers = [];

    /// <summary>The suffix for all other numbers.</summary>
    [Authored]
    internal LocalizedString _generic = new();

    public LocalizedString[] Numbers => _numbers;
    public LocalizedString Generic => _generic;
}
