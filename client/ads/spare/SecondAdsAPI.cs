using System.Security.Cryptography;
using Zorvik.Common.Player;
using Zorvik.GameManagement;

namespace Ads;

/// <summary>A second network, which this game isn't built with: it never has anything to show.</summary>
public sealed class SecondAdsAPI(AdsManager adsManager) : AdsAPI(adsManager)
{
    public enum Placement
    {
        DefaultRewardedVideo = 0,
        EndRace = 1,
    }

    private const string UserIdCharacters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
    private const int UserIdLength = 8;

    public static readonly IReadOnlyDictionary<Placement, string> Placements = new Dictionary<Placement, string>
    {
        [Placement.DefaultRewardedVideo] = "DefaultRewardedVideo", [Placement.EndRace] = "EndRace",
    };

    // Ids by which the network knows the game on two kinds of phones. Whoever has an account there enters them in the settings.
    public string IOSAppId => _adsManager.Settings?.SecondAdsIOSAppID ?? "";
    public string AndroidAppId => _adsManager.Settings?.SecondAdsAndroidAppID ?? "";

    /// <summary>Id by which the network would know the player, once he has come.</summary>
    public string UserId { get; private set; } = "";

    /// <summary>Fits <see cref="IInitializerGameContext.ConnectionHandler"/>, and hears it once.</summary>
    public void InitializeSecondAds(IPlayerProfile? profile, bool isSigned)
    {
        if (GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>() is { } initializer) initializer.ConnectionHandler -= InitializeSecondAds;
        UserId = GetUserId(profile, isSigned);
    }

    /// <summary>Id of the player on the server, never his login.</summary>
    public static string GetUserId(IPlayerProfile? profile, bool isSigned) => isSigned && profile is not null ? profile.ServerUID : GetRandomUserId();

    public static string GetRandomUserId() => RandomNumberGenerator.GetString(UserIdCharacters, UserIdLength);

    public override void Start()
    {
    }

    public override void Destroy()
    {
    }

    public override void OnPauseChanged(bool isPaused)
    {
    }

    public static bool CanShowAd(AdType adType) => false;
    public override bool CanShowAd(string placementID) => false;
    public override bool IsAdLoading(string placementID) => false;
    public override bool IsSupported() => false;
    public override bool IsShowingAds() => false;
    public override bool IsReady(string zone) => false;

    public override void ShowAds(string placementID, Action<Result>? callback)
    {
        callback.Alive?.Invoke(Result.Failed);
        _receivedAdFailedCallback = true;
    }
}
