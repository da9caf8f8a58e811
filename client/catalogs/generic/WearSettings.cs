using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace GameSettings;

/// <summary>
/// Settings for the damage that races do to cars. A car's condition, called wear, falls from <see cref="MaxWear"/> to 0. Careful drivers get bonuses,
/// which reduce the damage of a race by a percentage.
/// </summary>
public sealed class WearSettings : StoredRecord
{
    [DtdSerializeField]
    internal int _maxWear = 100;

    [DtdSerializeField]
    internal int _noCollisionWearBonusPercent = 20;

    [DtdSerializeField]
    internal int _stayedOnTrackWearBonusPercent = 20;

    [DtdSerializeField]
    internal int _quickRepairWearLimit = 90;

    /// <summary>The damage per block of road.</summary>
    [DtdSerializeField]
    internal float _wearDownPerBlock = 0.208f;

    public int MaxWear => _maxWear;
    public int NoCollisionWearBonusPercent => _noCollisionWearBonusPercent;
    public int StayedOnTrackWearBonusPercent => _stayedOnTrackWearBonusPercent;
    public int QuickRepairWearLimit => _quickRepairWearLimit;
    public float WearDownPerBlock => _wearDownPerBlock;
}
