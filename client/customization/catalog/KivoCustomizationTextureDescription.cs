using System.Globalization;
using Purchase;
using Zorvik.AsyncResources;
using Zorvik.Catalogs;
using Zorvik.Localization;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.Customization;

/// <summary>How players get an item.</summary>
public enum UnlockingType
{
    AlwaysUnlocked = 0,
    HighestLeague = 1,
    Tickets = 2,
    RewardOrBundle = 3,
}

/// <summary>A customization option that is shown as an image: a livery, sticker, banner or badge.</summary>
public abstract class KivoCustomizationTextureDescription(int uniqueID) : PurchasedRecord(givesAtOnce: true), IUnique
{
    private const int LowestLeague = 9;

    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    [DtdSerializeField]
    internal string _workName = "Unnamed";

    [DtdSerializeField]
    internal LocalizedString? _localizedName;

    [DtdSerializeField]
    internal UnlockingType _unlockingType;

    /// <summary>The league that a player must have reached to get the item. Lower numbers are better leagues.</summary>
    [DtdSerializeField]
    internal int _highestLeagueToUnlock = LowestLeague;

    [DtdSerializeField]
    internal ResourcePath _iconPath = new();

    /// <summary>The texture on the car. Empty for banners and badges.</summary>
    [DtdSerializeField]
    internal ResourcePath _texturePath = new();

    public int UniqueID => _uniqueID;
    public string WorkName => _workName;
    public string LocalizedName => _localizedName?.Text ?? "";

    /// <summary>The id and the working name, for logs and tools.</summary>
    public string Name => $"({_uniqueID}) - {_workName}";
    public UnlockingType UnlockingType => _unlockingType;
    public int HighestLeagueToUnlock => _highestLeagueToUnlock;
    public ResourcePath IconPath => _iconPath;
    public ResourcePath TexturePath => _texturePath;

    public override string GetItemId() => _uniqueID.ToString(CultureInfo.InvariantCulture);

    public override string GetName() => Name;
}
