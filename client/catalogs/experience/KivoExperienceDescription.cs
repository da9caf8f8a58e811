using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.Experience;

/// <summary>One level of the player.</summary>
public sealed class KivoExperienceLevel : StoredRecord
{
    /// <summary>The total experience points required for the level.</summary>
    [DtdSerializeField]
    internal int _experiencePoints;

    /// <summary>The maximum total cost of a deck's parts. Unlike the research points in the player's wallet, these points aren't spent.</summary>
    [DtdSerializeField]
    internal int _rndPoints;

    /// <summary>Number of decks that the player can use.</summary>
    [DtdSerializeField]
    internal int _deckCount = 1;

    [DtdSerializeField]
    internal string _rewardUID = "";

    public int ExperiencePoints => _experiencePoints;
    public int RndPoints => _rndPoints;
    public int DeckCount => _deckCount;
    public string RewardUID => _rewardUID;
}

/// <summary>The levels of players, from level 0.</summary>
public sealed class KivoExperienceDescription : StoredRecord, IUnique
{
    [DtdSerializeField]
    internal int _uniqueID = int.MaxValue;

    [DtdSerializeField]
    internal List<KivoExperienceLevel> _levels = [];

    public KivoExperienceDescription() { }

    public KivoExperienceDescription(int uniqueID) => _uniqueID = uniqueID;

    public int UniqueID => _uniqueID;
    public List<KivoExperienceLevel> Levels => _levels;
}
