/*
 * Gives three race kinds a class of their own that passes its MapElementType to the Race
 * constructor, which sets the playable flags from it; only the derby class adds data, which it
 * copies in CloneRace.
 */
using Zorvik.Serialization;
using PlayerPosition = Zorvik.Kivo.Race.PlayerStartRank.PlayerPosition;

namespace Zorvik.Brenik.Catalogs.MapElement;

// Old stored data may contain objects of these classes. New data only contains `Race` objects, which store their kind in `Type`.

[Obsolete("Use only MapElement.Race")]
public sealed class RaceDerby : Race
{
    [DtdSerializeField]
    internal int _opponentProfileUniqueID;

    [DtdSerializeField]
    internal int _offsetUniqueID;

    /// <summary>
    /// Separate from the field of the same name in Race. OpponentCount still uses that one, so
    /// setting it to 3 leaves DerbyOpponentCount at 7.
    /// </summary>
    [DtdSerializeField]
    internal new int _opponentCount = 7;

    [DtdSerializeField]
    internal new PlayerPosition _playerStartingPosition = PlayerPosition.Last;

    public RaceDerby()
        : base(MapElementType.RaceDerby) { }

    public int DerbyOpponentCount => _opponentCount;
    public int DerbyOpponentProfileUniqueID => _opponentProfileUniqueID;
    public int DerbyOffsetUniqueID => _offsetUniqueID;
    public PlayerPosition DerbyPlayerStartingPosition => _playerStartingPosition;

    public override void CloneRace(Race source)
    {
        base.CloneRace(source);
        // Other kinds of race don't have these values, so the ones already here stay.
        if (source is not RaceDerby derby)
            return;
        _opponentProfileUniqueID = derby._opponentProfileUniqueID;
        _offsetUniqueID = derby._offsetUniqueID;
        _opponentCount = derby._opponentCount;
        _playerStartingPosition = derby._playerStartingPosition;
    }
}

[Obsolete("Use only MapElement.Race")]
public sealed class RaceOutRun() : Race(MapElementType.RaceCheckpoint);

[Obsolete("Use only MapElement.Race")]
public sealed class RaceTimeAttack() : Race(MapElementType.RaceTimeAttack);
