using Zorvik.Common;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace SeasonalContent;

/// <summary>The days of one phase of an e-sports event. Nobody can enter one in this game, so what its menus ask for does nothing.</summary>
public class ESportsEventAgent : SeasonalContentAgent
{
    public virtual void AccessEvent()
    {
    }

    public void RegisterToESportsEvent()
    {
    }

    public bool IsRegisteredToEvent() => false;

    /// <summary>From then on it counts as over.</summary>
    public virtual DateTime GetFinishTime() => UtcEnd;
    public virtual bool HasEnded() => false;
}

public sealed class ESportsEventAgentPreview : ESportsEventAgent;

/// <summary>While it is raced. It closes a little earlier, or the last times would come too late.</summary>
public sealed class ESportsEventAgentOngoing : ESportsEventAgent
{
    /// <summary>Minutes.</summary>
    [DtdSerializeField] internal float _fakeFinishDelay = 10f;

    public override DateTime GetFinishTime() => UtcEnd - TimeSpan.FromMinutes(_fakeFinishDelay);
    public override bool HasEnded() => ZorvikTime.UtcNow >= GetFinishTime();
}

/// <summary>After the last race.</summary>
public sealed class ESportsEventAgentResults : ESportsEventAgent
{
    /// <summary>Until the services have reckoned the places.</summary>
    [DtdSerializeField] internal float _checkRewardsDelay = 120f;

    public override bool HasEnded() => true;
    public bool CanCheckRewards() => false;
}

/// <summary>Tells the services for which event a ghost is wanted.</summary>
public sealed class ESportsEventCustomGhostInfos : IJSONExportable
{
    private readonly int _eventDescriptionUID = int.MaxValue;

    public ESportsEventCustomGhostInfos()
    {
    }

    public ESportsEventCustomGhostInfos(ESportsEventDescription description) => _eventDescriptionUID = description.UniqueID;

    public JSONNode ToJSONString() => new JSONClass { [Keys.SeasonalContentDescriptionUID.Value] = JSONNode.Text(_eventDescriptionUID) };
}
