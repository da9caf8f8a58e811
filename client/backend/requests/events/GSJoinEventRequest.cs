using Analytics;
using SeasonalContent;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Event;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Network;

/// <summary>Enters the player in a grand prix. Players who take part already get their progress.</summary>
public sealed class GSJoinEventRequest(int seasonID, int eventID, Action<bool, GPEventProfile?>? callback)
    : IGSGPEventRequest(seasonID, eventID, callback)
{
    private readonly bool _isFirstEntry = GPEventManager.TryGetInstance?.GetCurrentGPEventProfile(eventID) is null;

    protected override string EventKey => Keys.JoinEventKey.Value;

    protected override void OnApplied()
    {
        if (_isFirstEntry) GrandPrixAnalytics.Join(SeasonUID, EventUID, JoinType.Normal);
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

    /// <summary>Also updates the seasonal contents, because the new attempt may be open for longer.</summary>
    protected override void OnApplied()
    {
        SeasonalManager.TryGetInstance?.RefreshSeasonalContents(stopsSleep: true);
        if (_retry is null) return;
        GrandPrixAnalytics.Retry(_retry);
        GrandPrixAnalytics.Join(SeasonUID, EventUID, JoinType.Retry);
    }
}
