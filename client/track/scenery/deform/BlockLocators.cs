namespace Zorvik.TrackNetwork;

/// <summary>The places on a block where decor may stand. A template marks them by the names of its objects.</summary>
public static class BlockLocators
{
    public const string LocatorName = "_LOCATOR";

    /// <summary>What may stand at a locator: the part of its name before the mark. False without one.</summary>
    public static bool GetBankName(string modelName, out string? name)
    {
        int mark = modelName.IndexOf(LocatorName, StringComparison.Ordinal);
        name = mark > 0 ? modelName[..mark] : null;
        return mark > 0;
    }
}
