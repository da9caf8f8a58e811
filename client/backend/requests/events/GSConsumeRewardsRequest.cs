using SeasonalContent;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Claims the reward of a season, of a special event, or of one part of a grand prix.</summary>
/// <param name="eventID">-1 for a season.</param>
/// <param name="serieId">The part of the grand prix; -1 for a season or a special event.</param>
/// <param name="callback">
/// Gets whether the request succeeded, the player's profile for the event, and the reached tier. The tier is -1 if there is none.
/// </param>
public sealed class GSConsumeRewardsRequest(int seasonUID, int eventID, Action<bool, IKivoEventProfile?, int>? callback, int serieId)
    : IGSGPEventRequest(seasonUID, eventID, null)
{
    protected override string EventKey => Keys.GPEvents.GetRewardsEventKey.Value;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.HeavyServerError);
        return false;
    }

    protected override JSONClass CreateAttributes()
    {
        JSONClass attributes = base.CreateAttributes();
        if (serieId >= 0)
            attributes[Keys.GPEvents.SerieId.Value] = serieId;
        return attributes;
    }

    protected override void OnSuccess(JSONNode response)
    {
        JSONNode data = response[BackendProtocol.ScriptData]!;
        IKivoEventProfile? profile =
            EventUID >= 0 && serieId >= 0
                ? GPEventManager.Instance.GetCurrentGPEventProfile(EventUID)
                : Find<IKivoEventProfile>(EventUID >= 0 ? EventUID : SeasonUID);
        if (serieId < 0)
            Apply(data, EventUID >= 0 ? EventUID : SeasonUID);
        else
            (profile as GPEventProfile)?.GetSerieProfile(serieId)?.Rewards.SetFromJSON(data[Keys.Rewards.Value]);
        GameManager.TryGetInstance?.PlayerProfile?.WalletProfile.SetFromJSON(data[Keys.JsonKey.Value]);
        if (KivoPlayerProfile.Current is not { } player)
            Logger.LogError(GetType().Name, "Either the player profile or its R&D profile is null.");
        else if (!player.RndProfile.SetFromJSON(data[Keys.JsonKey.Value]))
            Logger.LogError(GetType().Name, "Failed to parse player R&D profile.");
        callback.Alive?.Invoke(true, profile, data[Keys.GPEvents.Tier.Value] is { } tier ? tier.AsInt : -1);
    }

    protected override void OnFailure(JSONNode? response)
    {
        base.OnFailure(response);
        callback.Alive?.Invoke(false, null, -1);
    }

    private static IEnumerable<ISeasonalContentProfile> SeasonalProfiles =>
        [
            .. GameManager.TryGetInstance?.PlayerProfile?.SeasonalContentProfiles ?? [],
            .. GPEventManager.Instance.SeasonalContentProfiles ?? [],
        ];

    /// <summary>Updates all profiles with this UID, so that no older one shows an unclaimed reward.</summary>
    private static void Apply(JSONNode data, int descriptionUID)
    {
        foreach (IKivoEventProfile profile in SeasonalProfiles.OfType<IKivoEventProfile>())
            if (profile.DescriptionUID == descriptionUID)
                profile.SetFromJSON(data);
    }

    private T? Find<T>(int descriptionUID)
        where T : IKivoEventProfile
    {
        T? found = SeasonalProfiles.OfType<T>().LastOrDefault(profile => profile.DescriptionUID == descriptionUID);
        if (found is null)
            Logger.LogError(GetType().Name, "No profile for event EventUID");
        return found;
    }
}
