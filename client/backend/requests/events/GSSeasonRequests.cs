/*
 * Enters the player in a season and fetches season overviews, boards, progress and reward tiers.
 * Entering goes through IGSGPEventRequest, with -1 as the event, because its reply is stored like
 * that of a grand prix. The other requests derive from GSSeasonRequest, which sends the subclass's
 * EventKey with the result of CreateAttributes. Their OnSuccess methods update profiles or tier
 * data first and invoke the callback last, so the callback sees the new state.
 */
using SeasonalContent;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Leaderboards;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Enters the player in a season.</summary>
/// <param name="carUID">The car for the season; -1 for any.</param>
public sealed class GSEnterSeasonRequest(
    int seasonID,
    int carUID,
    GPEventSeasonOverviewProfile overviewProfile,
    Action<bool, GPEventProfile?>? baseCallback
) : IGSGPEventRequest(seasonID, -1, baseCallback)
{
    protected override string EventKey => Keys.GPEvents.EnterSeasonEventKey.Value;

    protected override JSONClass CreateAttributes()
    {
        JSONClass attributes = base.CreateAttributes();
        // -1 is expressed by leaving the attribute out, as the base class does for the event.
        // Entering season 12 with any car therefore sends only the season's UID.
        if (carUID != -1)
            attributes[Keys.GPEvents.CarUID.Value] = JSONNode.Text(carUID);
        return attributes;
    }

    /// <summary>
    /// Loads the overview into the object given to the constructor, so the caller's own instance
    /// changes. The overview is required: a reply that lacks it or has an unreadable one makes this
    /// return false. The grand prix progress isn't read here but by the base class's OnSuccess.
    /// </summary>
    protected override bool Read(JSONNode data)
    {
        if (data[Keys.GPEvents.SeasonOverview.Value] is not { } overview)
        {
            Logger.LogError(GetType().Name, "Unable to get season overview in response.");
            return false;
        }
        if (overviewProfile.SetFromJSON(overview))
            return true;
        Logger.LogError(GetType().Name, $"Unable to parse season overview :\n{overview}");
        return false;
    }
}

/// <summary>A request about seasons.</summary>
/// <param name="seasonUID">-1 for all of them.</param>
public abstract class GSSeasonRequest(int seasonUID) : IGSRequest
{
    public int SeasonUID => seasonUID;
    public override HttpTimeOut Timeout => HttpTimeOut.Long;

    protected abstract string EventKey { get; }
    /// <summary>
    /// These are the same refusals as for a grand prix, but the OnFailure overrides below show no
    /// dialog for them; the callback just gets false.
    /// </summary>
    protected override IReadOnlyCollection<string> RejectionKeys => GrandPrixRefusals.All;

    protected override void SendRequest() => SendEvent(EventKey, CreateAttributes());

    /// <summary>
    /// The UID is sent as text, as in IGSGPEventRequest. An override that only adds attributes must
    /// start from this result, or the season is missing from the request.
    /// </summary>
    protected virtual JSONClass CreateAttributes() => new() { [Keys.GPEvents.SeasonUID.Value] = JSONNode.Text(seasonUID) };
}

/// <summary>Requests the seasons that are announced and not yet over, and the player's standing in each.</summary>
public sealed class GSGetSeasonOverviewRequest(Action<bool, List<GPEventSeasonOverviewProfile>?>? callback) : GSSeasonRequest(-1)
{
    protected override string EventKey => Keys.GPEvents.GetChampionshipOverview.Value;

    /// <summary>
    /// Replaces the base attributes with none, so the -1 given to the base class is never sent.
    /// </summary>
    protected override JSONClass CreateAttributes() => [];

    protected override void OnSuccess(JSONNode response)
    {
        var seasons = new List<GPEventSeasonOverviewProfile>();
        foreach (JSONNode? entry in response[BackendProtocol.ScriptData]?[Keys.GPEvents.Seasons.Value].AsArray ?? [])
        {
            var season = new GPEventSeasonOverviewProfile();
            season.SetFromJSON(entry);
            // The key comes from the season itself, so its JSON must be read first.
            GPEventManager.Instance.AddSeasonOverviewProfile(season.DescriptionUID, season);
            seasons.Add(season);
        }
        // Raised once after the loop, so listeners find all the seasons of the reply in the
        // manager. It is also raised when the reply has none.
        GPEventManager.Instance.TriggerSeasonOverviewProfilesRetrieved();
        callback.Alive?.Invoke(true, seasons);
    }

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false, null);
}

/// <summary>Requests this player's neighbours on a season's board.</summary>
public sealed class GSGetSeasonRankRequest(int seasonUID, Action<bool, KivoLeaderBoardGPSeason?>? leaderboardsCallback)
    : GSSeasonRequest(seasonUID)
{
    protected override string EventKey => Keys.GPEvents.GetSeasonRank.Value;

    protected override void OnSuccess(JSONNode response)
    {
        JSONNode? data = response[BackendProtocol.ScriptData];
        // Comes before the board is read, so the manager gets the tier data even if the board is
        // then discarded.
        GPEventManager.Instance.SetSeasonTiersDescFromJSON(data);
        var board = new KivoLeaderBoardGPSeason(SeasonUID, tier: -1);
        // An incomplete board isn't used.
        bool isRead = board.SetFromJSON(data?[Keys.Leaderboard.Value]);
        // An unreadable board gives the callback false and null, the same as a failed request.
        leaderboardsCallback.Alive?.Invoke(isRead, isRead ? board : null);
    }

    protected override void OnFailure(JSONNode? response) => leaderboardsCallback.Alive?.Invoke(false, null);
}

/// <summary>Requests the best players of a season.</summary>
/// <param name="rewardTier">Only those in this tier of rewards; -1 for all.</param>
public sealed class GSGetSeasonLeaderboardRequest(
    int seasonUID,
    int rewardTier,
    Action<bool, KivoLeaderBoardGPSeason?>? leaderboardsCallback
) : GSSeasonRequest(seasonUID)
{
    public int RewardTier => rewardTier;

    protected override string EventKey => Keys.GPEvents.GetSeasonLeaderboard.Value;

    protected override JSONClass CreateAttributes()
    {
        JSONClass attributes = base.CreateAttributes();
        // Unlike the car in GSEnterSeasonRequest, a tier of -1 is sent and not left out.
        attributes[Keys.GPEvents.Tier.Value] = rewardTier;
        return attributes;
    }

    protected override void OnSuccess(JSONNode response)
    {
        JSONNode? data = response[BackendProtocol.ScriptData];
        GPEventManager.Instance.SetSeasonTiersDescFromJSON(data);
        var board = new KivoLeaderBoardGPSeason(SeasonUID, rewardTier);
        // The board is read from the script data itself, whereas GSGetSeasonRankRequest reads it
        // from an entry inside that data.
        bool isRead = board.SetFromJSON(data);
        leaderboardsCallback.Alive?.Invoke(isRead, isRead ? board : null);
    }

    protected override void OnFailure(JSONNode? response) => leaderboardsCallback.Alive?.Invoke(false, null);
}

/// <summary>Requests the player's current progress in all seasonal content.</summary>
/// <param name="seasonUID">The backend ignores it and returns the progress for all seasons.</param>
public sealed class GSGetGPEventProfilesRequest(int seasonUID, Action<bool, IReadOnlyList<ISeasonalContentProfile>?>? callback)
    : GSSeasonRequest(seasonUID)
{
    protected override string EventKey => Keys.GPEvents.GetGPEventProfiles.Value;

    protected override void OnSuccess(JSONNode response)
    {
        // If the reply has no array of profiles, the manager keeps those it has, and the callback
        // gets them with true. It gets an empty list if the manager has none.
        if (response[BackendProtocol.ScriptData]?[Keys.Player.SeasonalContentProfiles.Value] is JSONArray profiles)
            GPEventManager.Instance.SetSeasonalContentsFromJSONArray(profiles);
        callback.Alive?.Invoke(true, GPEventManager.Instance.SeasonalContentProfiles ?? []);
    }

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false, null);
}

/// <summary>Requests the tier of rewards that the player has reached.</summary>
/// <param name="callback">Also gets the previous tier; -1 for none.</param>
public sealed class GSUpdateSeasonTierRequest(int seasonUID, Action<bool, GPEventSeasonProfile?, int>? callback)
    : GSSeasonRequest(seasonUID)
{
    protected override string EventKey => Keys.GPEvents.UpdateSeasonTier.Value;

    protected override void OnSuccess(JSONNode response)
    {
        GPEventSeasonProfile? season = GPEventManager.Instance.GetEventSeasonProfile(SeasonUID);
        // Must be taken before SetFromJSON changes the same object. If the tier goes from 3 to 4,
        // the callback gets a season with tier 4 and 3 as the previous one; read later, both would
        // be 4.
        int previous = season?.RewardTier ?? -1;
        // Without a profile in the reply the season stays as it was, so the callback can get true
        // with a null season if the manager doesn't know it.
        if (response[BackendProtocol.ScriptData]?[Keys.GPEvents.GPSeasonProfile.Value] is { } profile)
        {
            season ??= new GPEventSeasonProfile();
            season.SetFromJSON(profile);
        }
        callback.Alive?.Invoke(true, season, previous);
    }

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false, null, -1);
}
