namespace Ads;

/// <summary>Shows one video ad at a time and reports its result.</summary>
public interface IVideoAdService
{
    /// <summary>Whether the service is initialised. No ad is ready before that.</summary>
    bool IsInitialized { get; }

    /// <param name="gameID">The game's id at an external ad service.</param>
    void Initialize(string gameID, bool isTestMode);

    bool IsReady(string placementID);
    void Show(string placementID, Action<AdsAPI.Result> onEnd);
}
