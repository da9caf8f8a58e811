using System.Collections;
using Network;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.GameManagement;

namespace Map;

/// <summary>
/// Sends finished races that the backend hasn't received yet. This happens before the events are requested, because that request ends the contests
/// and league seasons of past weeks and determines their rewards.
/// </summary>
public sealed class MapPendingReportsOperation : IAsyncOperation
{
    private bool _hasBegun;

    public override IEnumerator OnExecute()
    {
        if (
            !PendingRuns.HasAny
            || QuorPlayerProgressionHelper.GetProfile() is null
            || GameManager.Instance.PlayerProfile?.IsSigned() != true
        )
            yield break;
        CareerConnection.WithCareer(career =>
        {
            Zorvik.Race.CareerRuns.ResendPending(career);
            _hasBegun = true;
        });
        double end = Clock.RealTime + MapEventOperation.Timeout;
        while ((!_hasBegun || PendingRuns.IsSending) && Clock.RealTime < end)
            yield return 1;
    }
}

/// <summary>Requests the available events. Waits for a limited time only.</summary>
public sealed class MapEventOperation : IAsyncOperation
{
    private const int _reponsesNeeded = 4;

    /// <summary>In seconds.</summary>
    internal const double Timeout = 5d;

    private int _reponseReceived;

    /// <summary>Whether the request has succeeded, perhaps after this operation ended.</summary>
    public bool HasSucceeded { get; private set; }

    public void OnGetAvailableEvents(bool success)
    {
        _reponseReceived = _reponsesNeeded;
        HasSucceeded = success;
    }

    public override IEnumerator OnExecute()
    {
        // Only the main sign-in is checked here. The request signs in to the career's services if necessary.
        if (QuorPlayerProgressionHelper.GetProfile() is not { } player || GameManager.Instance.PlayerProfile?.IsSigned() != true)
            yield break;
        RequestHelper.Instance.PerformGetAvailableEvents(player, OnGetAvailableEvents);
        double end = Clock.RealTime + Timeout;
        while (_reponseReceived < _reponsesNeeded && Clock.RealTime < end)
            yield return 1;
    }
}

/// <summary>Requests the rewards that the player hasn't collected yet. Stops waiting when a network error is reported.</summary>
public sealed class MapGetRewardOperation : IAsyncOperation
{
    private readonly IQuorLightErrorHandler? _errors = GameManager
        .TryGetInstance?.GetGameContext<QuorErrorGameContext>()
        ?.LightErrorHandler;
    private bool _reponse;
    private bool _networkError;

    public MapGetRewardOperation()
    {
        if (_errors is { } errors)
            errors.OnErrorHandled += OnNetworkError;
    }

    public void OnGetRewardEvents(bool success, List<RewardList>? rewards) => _reponse = true;

    public void OnNetworkError()
    {
        Logger.LogWarning(nameof(MapGetRewardOperation), "Operation cancelled due to network error.");
        _networkError = true;
    }

    public override IEnumerator OnExecute()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is { } player && GameManager.Instance.PlayerProfile?.IsSigned() == true)
        {
            RequestHelper.Instance.PerformGetRewards(player, OnGetRewardEvents);
            double end = Clock.RealTime + MapEventOperation.Timeout;
            while (!_reponse && !_networkError && Clock.RealTime < end)
                yield return 1;
        }
        if (_errors is { } errors)
            errors.OnErrorHandled -= OnNetworkError;
    }
}

/// <summary>Creates the league's landmark: a building site until the player has enough stars.</summary>
public sealed class MapDecorLeagueOperation(Map map) : IAsyncOperation
{
    internal const string Folder = "Map/Decor/League";

    private const string _lockedBundlePath = $"{Folder}/Locked";
    private const string _animatedBundlePath = $"{Folder}/Animated";
    private const string _unlockedBundlePath = $"{Folder}/Unlocked";

    private Map? _map = map;
    private bool _mustStop;
    private bool _animatedLeague;

    /// <summary>
    /// Selects the landmark that starts as a building site and is completed by an animation. Has no effect while the league is locked.
    /// </summary>
    public void EnableAnimation() => _animatedLeague = true;

    public void Destroy()
    {
        _mustStop = true;
        _map = null;
    }

    public override IEnumerator OnExecute()
    {
        if (_map is not { } map || !LeagueHelpers.HasLeagues)
            yield break;
        var reference = new IAsyncRef();
        map.LeagueBundleRef = reference;
        reference.FilePath =
            !LeagueHelpers.IsLeagueUnlocked() ? _lockedBundlePath
            : _animatedLeague ? _animatedBundlePath
            : _unlockedBundlePath;
        yield return reference.LoadAsync();
        if (_mustStop || reference.Asset is null || reference.InstantiateAsset<SceneObject>() is not { } decor || _map is null)
            yield break;
        decor.Transform.SetParent(map.DecorRotatedRoot, keepWorldPlace: false);
        map.LeagueDecor = decor.GetComponent<LeagueDecor>();
    }
}

/// <summary>Does nothing, because the map has no zeppelin yet.</summary>
public sealed class MapDecorZeppelinOperation : IAsyncOperation;
