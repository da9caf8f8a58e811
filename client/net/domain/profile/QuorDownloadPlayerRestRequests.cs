using System.Collections;
using System.Globalization;
using Social;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Network;

/// <summary>Fetches what another player shows of their career.</summary>
public sealed class QuorDownloadPlayerProfileRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Read,
        HttpTimeOut.Long,
        QuorServer.EndPoints.PlayerProfileEndPoint,
        QuorServer.Actions.GetPlayerProfileAction
    )
{
    private string _targetPlayerLogin = "";
    private SocialType _socialApi;

    /// <summary>The other player's career; null until it has arrived.</summary>
    public QuorPlayerProfile? TargetPlayerProfile { get; private set; }

    /// <param name="targetPlayerLogin">The player's public ID, or their ID in a social network.</param>
    public bool Perform(string targetPlayerLogin, QuorPlayerProfile.ProfileFlag profiles, SocialType socialApi)
    {
        _targetPlayerLogin = targetPlayerLogin;
        _socialApi = socialApi;
        SetParameters(
            new Hashtable
            {
                [Keys.LogAuthLogin.Value] = targetPlayerLogin,
                [Keys.SocialApi.Value] = socialApi.ToString(),
                [Keys.PlayerProfiles.Value] = ((int)profiles).ToString(CultureInfo.InvariantCulture),
            }
        );
        return Send();
    }

    /// <summary>Expects the error for a missing career. For example, AI drivers have no career.</summary>
    protected override bool IsExpected(uint errorCode) => errorCode == (uint)HttpStatus.NotFound || base.IsExpected(errorCode);

    protected override bool Read(HttpResponse response) => Parse(response) is { } data && ReadProfileData(data);

    private bool ReadProfileData(JSONNode data)
    {
        if (data[Keys.LogQuorPlayer.Value] is not { } own || data[Keys.Wallets.Value] is not { } wallets)
            return false;
        var player = new QuorPlayerProfile();
        TargetPlayerProfile = player;
        player.SetFromJSON(own);
        if (data[Keys.Vehicles.Value] is { } cars)
            player.SetVehiclesFromJSON(cars);
        if (data[Keys.JobProfile.Value] is { } jobs)
            player.SetJobProfilesFromJSON(jobs);
        if (data[Keys.PlayerProgression.Value] is { } progression)
            player.SetProgressionFromJSON(progression.AsArray);
        if (data[Keys.AvailableEvents.Value]?[Keys.Leagues.Value] is { } league)
            player.MapProfile.LeagueProfile.SetFromJSON(league);
        player.SetWalletsFromJSON(wallets);
        player.SetSocialUserId(_targetPlayerLogin, _socialApi);
        return true;
    }
}

/// <summary>Fetches the cars that the services store with the career.</summary>
public sealed class QuorDownloadPlayerVehiclesRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Read,
        HttpTimeOut.Short,
        QuorServer.EndPoints.PlayerVehicleEndPoint,
        QuorServer.Actions.GetPlayerVehiclesAction
    )
{
    protected override bool Read(HttpResponse response) =>
        Find(response, Keys.Vehicles) is { } cars && PlayerProfile!.SetVehiclesFromJSON(cars);
}

/// <summary>Fetches the jobs that are done on the player's cars.</summary>
public sealed class QuorDownloadPlayerJobsRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Read,
        HttpTimeOut.Short,
        QuorServer.EndPoints.PlayerPerformanceShopEndPoint,
        QuorServer.Actions.GetPlayerJobsAction
    )
{
    protected override bool Read(HttpResponse response) =>
        Find(response, Keys.JobProfile) is { } jobs && PlayerProfile!.SetJobProfilesFromJSON(jobs);
}

/// <summary>Requests the data of the workshop. The response isn't read, because the workshop no longer has any data.</summary>
public sealed class QuorDownloadPlayerPerformanceShopRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Read,
        HttpTimeOut.Short,
        QuorServer.EndPoints.PlayerPerformanceShopEndPoint,
        QuorServer.Actions.GetPlayerPerformanceShopAction
    );

/// <summary>Requests the player's items on the world map. The response clears the local list, but the items in the response aren't read.</summary>
public sealed class QuorDownloadPlayerInventoryRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Read,
        HttpTimeOut.Short,
        QuorServer.EndPoints.PlayerProfileEndPoint,
        QuorServer.Actions.GetPlayerInventoryAction
    )
{
    protected override bool Read(HttpResponse response) =>
        Find(response, Keys.Inventory) is { } inventory && PlayerProfile!.InventoryProfile.SetFromJSON(inventory);
}
