namespace Ads;

/// <summary>Shows one film at a time for a place in the game, and says what became of it.</summary>
public interface IVideoAdService
{
    /// <summary>Before that it has nothing to show.</summary>
    bool IsInitialized { get; }

    /// <param name="gameID">By which a service outside the game would know it.</param>
    void Initialize(string gameID, bool isTestMode);

    bool IsReady(string placementID);
    void Show(string placementID, Action<AdsAPI.Result> onEnd);
}
