using System.Globalization;
using Purchase;
using Zorvik.AsyncResources;
using Zorvik.Catalogs;
using Zorvik.Localization;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.Customization;

/// <summary>How a thing becomes a player's.</summary>
public enum UnlockingType
{
    AlwaysUnlocked = 0,
    HighestLeague = 1,
    Tickets = 2,
    RewardOrBundle = 3,
}

/// <summary>What players choose by its picture: a livery, a sticker, a banner, a badge.</summary>
public abstract class KivoCustomizationTextureDescription(int uniqueID) : PurchasedRecord(givesAtOnce: true), IUnique
{
    private const int LowestLeague = 9;

    [DtdSerializeField] internal int _uniqueID = uniqueID;
    [DtdSerializeField] internal string _workName = "Unnamed";
    [DtdSerializeField] internal LocalizedString? _localizedName;
    [DtdSerializeField] internal UnlockingType _unlockingType;

    /// <summary>Leagues are counted from the top: who is in this one or a better has reached it.</summary>
    [DtdSerializeField] internal int _highestLeagueToUnlock = LowestLeague;
    [DtdSerializeField] internal ResourcePath _iconPath = new();

    /// <summary>What goes onto the car.</summary>
    [DtdSerializeField] internal ResourcePath _texturePath = new();

    public int UniqueID => _uniqueID;
    public string WorkName => _workName;
    public string LocalizedName => _localizedName?.Text ?? "";

    /// <summary>For developers.</summary>
    public string Name => $"({_uniqueID}) - {_workName}";
    public UnlockingType UnlockingType => _unlockingType;
    public int HighestLeagueToUnlock => _highestLeagueToUnlock;
    public ResourcePath IconPath => _iconPath;
    public ResourcePath TexturePath => _texturePath;

    public override string GetItemId() => _uniqueID.ToString(CultureInfo.InvariantCulture);
    public override string GetName() => Name;
}
