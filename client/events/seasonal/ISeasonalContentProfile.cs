using Zorvik.Common.Player;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace SeasonalContent;

/// <summary>The player's progress in content that is open for a limited time.</summary>
public abstract class ISeasonalContentProfile
{
    private const int None = int.MaxValue;

    private SeasonalContentPhase _phase = SeasonalContentPhase.Unknown;
    private bool _isDirty;
    private Listeners<Action<SeasonalContentPhase, SeasonalContentPhase>> _phaseChangedEvent;

    protected ISeasonalContentProfile() { }

    protected ISeasonalContentProfile(ISeasonalContentDescription description) => DescriptionUID = description.UniqueID;

    /// <summary>Raised with the new phase and the former one.</summary>
    public event Action<SeasonalContentPhase, SeasonalContentPhase> PhaseChanged
    {
        add => _phaseChangedEvent.Add(value);
        remove => _phaseChangedEvent.Remove(value);
    }

    /// <summary>The ID of the seasonal content. The maximum value means none.</summary>
    public int DescriptionUID { get; protected set; } = None;

    public SeasonalContentPhase Phase
    {
        get => _phase;
        set
        {
            if (_phase == value)
                return;
            SeasonalContentPhase former = _phase;
            _phase = value;
            _SetDirty();
            _phaseChangedEvent.Alive?.Invoke(value, former);
        }
    }

    public virtual void Clear()
    {
        DescriptionUID = None;
        _phase = SeasonalContentPhase.Unknown;
    }

    public void _SetDirty() => _isDirty = true;

    public virtual void _CleanDirty() => _isDirty = false;

    /// <summary>Returns whether the progress has changed since it was last sent.</summary>
    public virtual bool IsDirty() => _isDirty;

    public virtual void Copy(ISeasonalContentProfile source)
    {
        _SetDirty();
        DescriptionUID = source.DescriptionUID;
        _phase = source._phase;
    }

    /// <summary>Reads the progress. Returns false if the ID of its content is missing.</summary>
    public virtual bool SetFromJSON(JSONNode? json, IPlayerProfile? ownerProfile)
    {
        if (json?[Keys.Phase.Value] is { } phase)
            _phase = (SeasonalContentPhase)phase.AsInt;
        if (json?[Keys.SeasonalContentDescriptionUID.Value] is not { } uid)
            return false;
        DescriptionUID = uid.AsInt;
        return true;
    }

    public virtual JSONNode ToJSONString(bool ignoreDirty) =>
        new JSONClass
        {
            [Keys.SeasonalContentDescriptionUID.Value] = JSONNode.Text(DescriptionUID),
            [Keys.Phase.Value] = JSONNode.Text((int)_phase),
        };
}
