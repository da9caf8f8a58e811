using Zorvik.Catalogs;
using Zorvik.Serialization;

/// <summary>How much each driving aid helps in one of the named modes. Levels count quarters, up to 4.</summary>
public sealed class AssistancesProfile : StoredRecord
{
    public enum Mode
    {
        /// <summary>Levels of the player's own.</summary>
        Custom = 0,
        Veteran = 1,
        Expert = 2,
        Pro = 3,
        Novice = 4,
        Off = 5,
        Count = 6,
    }

    [DtdSerializeField] internal Mode _mode = Mode.Novice;
    [DtdSerializeField] internal int _brakeAssistance;
    [DtdSerializeField] internal int _steeringAssistance;
    [DtdSerializeField] internal int _antiSkiddingAssistance;

    public AssistancesProfile()
    {
    }

    public AssistancesProfile(Mode mode) => _mode = mode;

    public Mode AssistancesMode => _mode;
    public int BrakeAssistance => _brakeAssistance;
    public int SteeringAssistance => _steeringAssistance;
    public int AntiSkiddingAssistance => _antiSkiddingAssistance;
}
