using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.AI;

/// <summary>Defines when a rival speeds up (pursuit) or waits. Gaps to the player are in metres, positive if the rival is ahead.</summary>
public sealed class RacingBehaviourProfile : StoredRecord, IUnique
{
    [DtdSerializeField]
    internal int _uniqueID;

    [DtdSerializeField]
    internal string _name = "";

    [DtdSerializeField]
    internal float _pursuitBeginDistance = 10f;

    [DtdSerializeField]
    internal float _pursuitFinishDistance = 20f;

    [DtdSerializeField]
    internal float _pursuitMaxLerpDistance = -40f;

    [DtdSerializeField]
    internal float _waitBeginDistance = 30f;

    [DtdSerializeField]
    internal float _waitFinishDistance = 20f;

    [DtdSerializeField]
    internal float _waitMaxLerpDistance = 80f;

    public RacingBehaviourProfile(int uniqueID) => _uniqueID = uniqueID;

    /// <summary>Copies the gaps under another id.</summary>
    public RacingBehaviourProfile(RacingBehaviourProfile other, int uniqueID)
        : this(uniqueID)
    {
        _name = other._name;
        _pursuitBeginDistance = other._pursuitBeginDistance;
        _pursuitFinishDistance = other._pursuitFinishDistance;
        _pursuitMaxLerpDistance = other._pursuitMaxLerpDistance;
        _waitBeginDistance = other._waitBeginDistance;
        _waitFinishDistance = other._waitFinishDistance;
        _waitMaxLerpDistance = other._waitMaxLerpDistance;
    }

    public int UniqueID => _uniqueID;
    public string Name => _name;
    public float PursuitBeginDistance => _pursuitBeginDistance;
    public float PursuitFinishDistance => _pursuitFinishDistance;

    /// <summary>The gap at which the rival chases the player as fast as it can.</summary>
    public float PursuitMaxLerpDistance => _pursuitMaxLerpDistance;
    public float WaitBeginDistance => _waitBeginDistance;
    public float WaitFinishDistance => _waitFinishDistance;

    /// <summary>The gap at which the rival slows down as much as it can.</summary>
    public float WaitMaxLerpDistance => _waitMaxLerpDistance;
}
