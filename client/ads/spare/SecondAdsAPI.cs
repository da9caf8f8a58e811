using System.Security.Cryptography;
using Zorvik.Common.Player;
using Zorvik.GameManagement;

namespace Ads;

/// <summary>The second ad network. It isn't part of this build, so it never has an ad.</summary>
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
        [Placement.DefaultRewardedVideo] = "DefaultRewardedVideo",
        [Placement.EndRace] = "EndRace",
    };

    // The game's ids at the network, from the settings. They are empty without an account.
    public string IOSAppId => _adsManager.Settings?.SecondAdsIOSAppID ?? "";
    public string AndroidAppId => _adsManager.Settings?.SecondAdsAndroidAppID ?? "";

    /// <summary>The player's id at the network, set after the sign-in.</summary>
    public string UserId { get; private set; } = "";

    /// <summary>
    /// Sets <see cref="UserId"/>. Unsubscribes from <see cref="IInitializerGameContext.ConnectionHandler"/>, so that it runs only once.
    /// </summary>
    public void InitializeSecondAds(IPlayerProfile? profile, bool isSigned)
    {
        if (GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>() is { } initializer)
            initializer.ConnectionHandler -= InitializeSecondAds;
        UserId = GetUserId(profile, isSigned);
    }

    /// <summary>Returns the player's server id, or a random id if the player isn't signed in.</summary>
    public static string GetUserId(IPlayerProfile? profile, bool isSigned) =>
        isSigned && profile is not null ? profile.ServerUID : GetRandomUserId();

    public static string GetRandomUserId() => RandomNumberGenerator.GetString(UserIdCharacters, UserIdLength);

    public override void Start() { }

    public override void Destroy() { }

    public override void OnPauseChanged(bool isPaused) { }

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
