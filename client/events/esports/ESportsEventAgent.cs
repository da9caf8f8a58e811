using Zorvik.Common;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace SeasonalContent;

/// <summary>One phase of an e-sports event. Players can't enter e-sports events in this game, so requests to enter or register do nothing.</summary>
public class ESportsEventAgent : SeasonalContentAgent
{
    public virtual void AccessEvent() { }

    public void RegisterToESportsEvent() { }

    public bool IsRegisteredToEvent() => false;

    /// <summary>Returns the time at which the phase closes for players.</summary>
    public virtual DateTime GetFinishTime() => UtcEnd;

    public virtual bool HasEnded() => false;
}

public sealed class ESportsEventAgentPreview : ESportsEventAgent;

/// <summary>The phase in which the races take place. Its last minutes are reserved for uploading race times.</summary>
public sealed class ESportsEventAgentOngoing : ESportsEventAgent
{
    /// <summary>Minutes between the closing of the phase and its end.</summary>
    [DtdSerializeField]
    internal float _fakeFinishDelay = 10f;

    public override DateTime GetFinishTime() => UtcEnd - TimeSpan.FromMinutes(_fakeFinishDelay);

    public override bool HasEnded() => ZorvikTime.UtcNow >= GetFinishTime();
}

/// <summary>The phase after the last race.</summary>
public sealed class ESportsEventAgentResults : ESportsEventAgent
{
    /// <summary>The time that the services need to compute the ranking. Stored; nothing reads it.</summary>
    [DtdSerializeField]
    internal float _checkRewardsDelay = 120f;

    public override bool HasEnded() => true;

    public bool CanCheckRewards() => false;
}

/// <summary>Identifies the event for which a ghost is requested from the services.</summary>
public sealed class ESportsEventCustomGhostInfos : IJSONExportable
{
    private readonly int _eventDescriptionUID = int.MaxValue;

    public ESportsEventCustomGhostInfos() { }

    public ESportsEventCustomGhostInfos(ESportsEventDescription description) => _eventDescriptionUID = description.UniqueID;

    public JSONNode ToJSONString() => new JSONClass { [Keys.SeasonalContentDescriptionUID.Value] = JSONNode.Text(_eventDescriptionUID) };
}
