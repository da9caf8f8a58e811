namespace Ads;

/// <summary>Shows one film at a time for a place in the game, and says what became of it.</summary>
public interface IFilmService
{
    bool IsReady(string placementID);
    void Show(string placementID, Action<AdsAPI.Result> onEnd);
}
