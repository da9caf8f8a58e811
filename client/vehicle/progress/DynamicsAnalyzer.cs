using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Watches how a vehicle drives: its accelerations, its way along the racing line, its opponents.</summary>
public class DynamicsAnalyzer(Dynamics dynamics)
{
    protected Dynamics _dynamics = dynamics;

    private OpponentRaceData[] _opponentRaceData = [];

    /// <summary>None where there is no racing line.</summary>
    public RacingLineAnalyzer? RacingLineAnalyzer { get; protected internal set; }

    public OpponentRaceData[] OpponentRaceData => _opponentRaceData;

    /// <summary>The nearest opponent ahead in the same lane, or none.</summary>
    public OpponentRaceData? FrontOpponentRaceData { get; protected internal set; }

    public int OpponentCount
    {
        get => _opponentRaceData.Length;
        set
        {
            if (_opponentRaceData.Length == value) return;
            _opponentRaceData = new OpponentRaceData[value];
            for (int i = 0; i < value; i++) _opponentRaceData[i] = new OpponentRaceData();
        }
    }

    public virtual void Start()
    {
    }

    public virtual void Restart()
    {
    }

    public virtual void PreSimulate(float timeStep) => _dynamics.UpdateObstacleStates();

    public virtual void PostSimulate(float timeStep)
    {
    }

    /// <summary>Once a frame.</summary>
    public virtual void Update()
    {
    }

    public virtual void Destroy()
    {
        _dynamics = null!;
        _opponentRaceData = [];
        RacingLineAnalyzer = null;
    }

    public virtual void SerializeDescription(SerializationWriter writer)
    {
    }

    public virtual void DeserializeDescription(SerializationReader reader)
    {
    }

    public virtual void DeserializeOutdatedDescription(SerializationReader reader)
    {
    }

    public virtual void WriteDescriptionFile(TextWriter fileWriter)
    {
    }
}
