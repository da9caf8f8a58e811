using Zorvik.Common;

namespace Map;

// The league's arena. When the player sees it for the first time after unlocking the league, an animation completes its construction.
public sealed partial class Map
{
    private static readonly string LeagueOpenedKey = "MapLeagueOpened";

    /// <summary>Whether the player hasn't seen the opening yet.</summary>
    private bool _isLeagueOpening;

    private MapDecorLeagueOperation MakeLeagueDecor()
    {
        var decor = new MapDecorLeagueOperation(this);
        _isLeagueOpening = !StoredPrefsHelper.TryGetInt(LeagueOpenedKey, out _);
        if (_isLeagueOpening)
            decor.EnableAnimation();
        return decor;
    }

    /// <summary>Opens the arena once the camera has stopped there. Until then, a building site is shown.</summary>
    private void OpenLeague()
    {
        if (!_isLeagueOpening || !_isViewSet || CameraTravelManager is not { } travels || travels.IsTravelling())
            return;
        if (LeagueDecor is not { _templateUnlocking: true } decor || decor == null)
            return;
        if (LeagueInfo?.DaridIcon is not { } icon || icon == null || !icon.IsOnScreen())
            return;
        _isLeagueOpening = false;
        StoredPrefsHelper.SetInt(LeagueOpenedKey, 1);
        decor.GoToNextAnimationStep();
        PlaySound(_soundZoneUnlock);
    }
}
