using Analytics;
using SeasonalContent;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Event;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Network;

/// <summary>Enters the player in a grand prix. If they already take part, only requests their progress.</summary>
public sealed class GSJoinEventRequest(int seasonID, int eventID, Action<bool, GPEventProfile?>? callback)
    : IGSGPEventRequest(seasonID, eventID, callback)
{
    private readonly bool _isFirstEntry = GPEventManager.TryGetInstance?.GetCurrentGPEventProfile(eventID) is null;

    protected override string EventKey => Keys.JoinEventKey.Value;

    /// <summary>Also returns a reason if the services don't know the grand prix. Older hosts lack those on new circuits.</summary>
    protected override string? FindReason(JSONNode errors) =>
        errors.HasKey(GrandPrixRefusals.UnknownEvent) ? GrandPrixRefusals.NotOpen : base.FindReason(errors);

    protected override void OnApplied()
    {
        if (_isFirstEntry)
            GrandPrixAnalytics.Join(SeasonUID, EventUID, JoinType.Normal);
    }
}

/// <summary>Restarts a grand prix.</summary>
public sealed class GSRetryGPEventRequest(int seasonUID, int eventID, Action<bool, GPEventProfile?>? callback)
    : IGSGPEventRequest(seasonUID, eventID, callback)
{
    private readonly GPEventRetryParameters? _retry = GrandPrixAnalytics.GetRetryParameters(seasonUID, eventID);

    protected override string EventKey => Keys.RetryGPEventKey.Value;

    protected override bool MustCreateNewProfile(GPEventProfile? profile) => profile is null or { Closed: true };

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.HeavyServerError);
        return false;
    }

    /// <summary>Also checks which seasonal contents are open now.</summary>
    protected override void OnApplied()
    {
        SeasonalManager.TryGetInstance?.RefreshSeasonalContents(stopsSleep: true);
        if (_retry is null)
            return;
        GrandPrixAnalytics.Retry(_retry);
        GrandPrixAnalytics.Join(SeasonUID, EventUID, JoinType.Retry);
    }
}
