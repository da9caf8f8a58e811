using Network;
using Zorvik.Catalogs;
using Zorvik.Common.Player;
using Zorvik.Network;
using Zorvik.Serialization;

namespace SeasonalContent;

public enum SeasonalContentPhase
{
    Preview = 0,
    Ongoing = 1,
    Results = 2,
    Unknown = int.MaxValue,
}

public enum SeasonalPhaseEvent
{
    Start = 0,
    End = 1,
}

/// <summary>One phase of a seasonal content, with its start and its end. By default, the phase is always open.</summary>
public abstract class SeasonalContentAgent : StoredRecord, IDeletable
{
    [DtdSerializeField]
    internal DateTime _utcStart = DateTime.MinValue;

    /// <summary>The first moment after the phase.</summary>
    [DtdSerializeField]
    internal DateTime _utcEnd = DateTime.MaxValue;

    protected SeasonalContentAgent() { }

    protected SeasonalContentAgent(DateTime utcStart, DateTime utcEnd) => (_utcStart, _utcEnd) = (utcStart, utcEnd);

    public DateTime UtcStart => _utcStart;
    public DateTime UtcEnd => _utcEnd;
    public bool IsActive { get; private set; }

    /// <summary>The seasonal content to which the phase belongs. Null before the agent has started and after its deletion.</summary>
    public ISeasonalContentDescription? ContentDescription { get; private set; }
    public IPlayerProfile? PlayerProfile { get; private set; }

    /// <summary>The profile whose seasonal data is uploaded. By default, this is the player's profile.</summary>
    public virtual IJobsOwnerProfile? AgentOwnerProfile => PlayerProfile;

    public virtual bool Matches(DateTime utcTime) => _utcStart <= utcTime && utcTime < _utcEnd;

    public DateTime GetUtcDate(SeasonalPhaseEvent phaseEvent) =>
        phaseEvent switch
        {
            SeasonalPhaseEvent.Start => _utcStart,
            SeasonalPhaseEvent.End => _utcEnd,
            _ => throw new NotImplementedException($"{phaseEvent}"),
        };

    public virtual bool IsInSeasonalContentPhase(SeasonalContentPhase phase) =>
        ContentDescription?.GetAgent(phase).Exists(agent => ReferenceEquals(agent, this)) ?? false;

    /// <summary>Activates the agent. Returns false if it is active already.</summary>
    public bool Start(ISeasonalContentDescription description, IPlayerProfile playerProfile)
    {
        if (IsActive)
            return false;
        ContentDescription = description;
        PlayerProfile = playerProfile;
        IsActive = true;
        ProfileUploadFlags player = ProfileUploadFlags.Nothing;
        ProfileUploadFlags seasonal = ProfileUploadFlags.Nothing;
        QuorHttpRestRequestPool? pool = null;
        Started(description, playerProfile, ref player, ref seasonal, ref pool);
        UploadProfiles(player, seasonal, pool, forcePerformPool: true);
        return true;
    }

    public bool End()
    {
        if (!IsActive)
            return false;
        ProfileUploadFlags player = ProfileUploadFlags.Nothing;
        ProfileUploadFlags seasonal = ProfileUploadFlags.Nothing;
        Ended(ref player, ref seasonal);
        UploadProfiles(player, seasonal, null, forcePerformPool: false);
        IsActive = false;
        return true;
    }

    public virtual void Delete()
    {
        End();
        ContentDescription = null;
        PlayerProfile = null;
    }

    /// <summary>Called when the phase opens, so that it can change the player's data.</summary>
    /// <param name="uploadFlagsOnPlayer">Receives the parts of the player's data that must be uploaded afterwards.</param>
    /// <param name="uploadFlagsOnSeasonal">The same for the data of <see cref="AgentOwnerProfile"/>.</param>
    protected virtual void Started(
        ISeasonalContentDescription description,
        IPlayerProfile playerProfile,
        ref ProfileUploadFlags uploadFlagsOnPlayer,
        ref ProfileUploadFlags uploadFlagsOnSeasonal,
        ref QuorHttpRestRequestPool? requestPool
    ) { }

    /// <summary>Called when the phase ends, while the agent is still active.</summary>
    protected virtual void Ended(ref ProfileUploadFlags uploadFlagsOnPlayer, ref ProfileUploadFlags uploadFlagsOnSeasonal) { }

    protected override bool HasSameContent(StoredRecord other) =>
        base.HasSameContent(other)
        && other is SeasonalContentAgent agent
        && IsActive == agent.IsActive
        && ReferenceEquals(ContentDescription, agent.ContentDescription)
        && ReferenceEquals(PlayerProfile, agent.PlayerProfile);

    protected static QuorHttpRestRequestPool? CreateRequestPool() =>
        INetworkManager.HasInstance ? RequestHelper.Instance.CreateRequestPool(requestEmitter: null, isLocal: true) : null;

    protected void UploadProfiles(
        ProfileUploadFlags player,
        ProfileUploadFlags owner,
        QuorHttpRestRequestPool? given,
        bool forcePerformPool
    )
    {
        QuorHttpRestRequestPool? pool = given;
        if (player != ProfileUploadFlags.Nothing && owner != ProfileUploadFlags.Nothing)
            pool ??= CreateRequestPool();
        if (player != ProfileUploadFlags.Nothing)
            QuorPlayerHelper.UploadProfilesPooled(player, ignoreDirty: false, null, null, pool, PlayerProfile);
        if (owner != ProfileUploadFlags.Nothing)
            QuorPlayerHelper.UploadProfilesPooled(owner, ignoreDirty: false, null, null, pool, AgentOwnerProfile);
        if (given is null || forcePerformPool)
            pool?.PerformPool();
    }
}
