using Purchase;
using Zorvik.Catalogs;
using Zorvik.Defines;
using Zorvik.Serialization;

namespace SeasonalContent;

/// <summary>A change that a holiday makes to the game.</summary>
public abstract class HolidaysAgent : SeasonalContentAgent
{
    /// <summary>The holiday that makes the change. Null before the agent has started and after its deletion.</summary>
    public HolidaysDescription? HolidaysDescription => ContentDescription as HolidaysDescription;
}

/// <summary>Adds packs to a category of the shop, and removes others from it.</summary>
public sealed class HolidaysCashShopPack : HolidaysAgent
{
    [DtdSerializeField]
    internal CashShopCategory _category = CashShopCategory.KivoTicket;

    [DtdSerializeField]
    internal List<PackModificationRule> _modificationRules = [];

    public CashShopCategory Category => _category;
    public List<PackModificationRule> ModificationRules => _modificationRules;

    /// <summary>A pack to remove from the shop, and a pack to add. The IDs are the store's, or empty for none.</summary>
    public sealed class PackModificationRule : StoredRecord
    {
        [DtdSerializeField]
        internal string _packIdToRemove = "";

        [DtdSerializeField]
        internal string _packIdToAdd = "";

        public string PackIdToRemove => _packIdToRemove;
        public string PackIdToAdd => _packIdToAdd;
    }
}

/// <summary>Changes the appearance of a category of the shop.</summary>
public sealed class HolidaysCashShopTheme : HolidaysAgent
{
    [DtdSerializeField]
    internal CashShopCategory _category = CashShopCategory.KivoTicket;

    [DtdSerializeField]
    internal string _backgroundBundlePath = "";

    [DtdSerializeField]
    internal string _tabIconBundlePath = "";

    public CashShopCategory Category => _category;
    public string BackgroundBundlePath => _backgroundBundlePath;
    public string TabIconBundlePath => _tabIconBundlePath;
}

/// <summary>A message about what the holiday offers.</summary>
public sealed class HolidaysTutorialTeaserMessage : HolidaysAgent
{
    [DtdSerializeField]
    internal string _teaserMessageMenuPath = "";

    /// <summary>Platforms on which the message isn't shown.</summary>
    [DtdSerializeField]
    internal List<Platform> _excludedPlatforms = [];

    public string TeaserMessageMenuPath => _teaserMessageMenuPath;

    public string GetTeaserMessagePath() =>
        _excludedPlatforms.Contains(PlatformManager.Instance.CurrentPlatform) ? "" : _teaserMessageMenuPath;
}

/// <summary>Pages about new content.</summary>
public sealed class HolidaysWhatsNew : HolidaysAgent
{
    [DtdSerializeField]
    internal string _containerId = ""; // Stored; nothing reads it.

    public string ContainerId => _containerId;
}
