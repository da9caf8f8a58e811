using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>Slots that a league unlocks in addition to those of lower leagues.</summary>
public sealed class RnDSlotUnlock : StoredRecord
{
    [DtdSerializeField]
    internal int _leagueTier;

    [DtdSerializeField]
    internal int _unlockedSlotsNb;

    public int LeagueTier => _leagueTier;
    public int UnlockedSlotsNb => _unlockedSlotsNb;
}

/// <summary>How many deck slots each league unlocks.</summary>
public sealed class RnDSlotsUnlockingSettings : StoredRecord
{
    [DtdSerializeField]
    internal List<RnDSlotUnlock> _powerTrainUnlocks = []; // Stored; nothing reads it.

    [DtdSerializeField]
    internal List<RnDSlotUnlock> _chassisUnlocks = []; // Stored; nothing reads it.

    [DtdSerializeField]
    internal List<RnDSlotUnlock> _aeroUnlocks = []; // Stored; nothing reads it.

    [DtdSerializeField]
    internal List<RnDSlotUnlock> _brakesUnlocks = []; // Stored; nothing reads it.

    [DtdSerializeField]
    internal List<RnDSlotUnlock> _deckUnlocks = [];

    [DtdSerializeField]
    internal int _deckSlotCount = 10;

    public IReadOnlyList<RnDSlotUnlock> PowerTrainUnlocks => _powerTrainUnlocks;
    public IReadOnlyList<RnDSlotUnlock> ChassisUnlocks => _chassisUnlocks;
    public IReadOnlyList<RnDSlotUnlock> AeroUnlocks => _aeroUnlocks;
    public IReadOnlyList<RnDSlotUnlock> BrakesUnlocks => _brakesUnlocks;
    public IReadOnlyList<RnDSlotUnlock> DeckUnlocks => _deckUnlocks;
    public int DeckSlotsCount => _deckSlotCount;

    /// <summary>Returns the number of slots that are unlocked in a league, including those of lower leagues.</summary>
    /// <param name="leagueTier">0 for the best league.</param>
    public int ComputeUnlockedSlotsNb(int leagueTier) =>
        _deckUnlocks.Where(unlock => unlock._leagueTier >= leagueTier).Sum(static unlock => unlock._unlockedSlotsNb);
}
