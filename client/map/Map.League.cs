using Zorvik.Common;

namespace Map;

// The arena of the league is finished before the player's eyes, once.
public sealed partial class Map
{
    private static readonly string LeagueOpenedKey = "MapLeagueOpened";

    /// <summary>He hasn't seen it open yet.</summary>
    private bool _isLeagueOpening;

    private MapDecorLeagueOperation MakeLeagueDecor()
    {
        var decor = new MapDecorLeagueOperation(this);
        _isLeagueOpening = !StoredPrefsHelper.TryGetInt(LeagueOpenedKey, out _);
        if (_isLeagueOpening) decor.EnableAnimation();
        return decor;
    }

    /// <summary>As soon as the camera rests and has it in sight. Until then it stays a building site.</summary>
    private void OpenLeague()
    {
        if (!_isLeagueOpening || !_isViewSet || LeagueDecor is not { _templateUnlocking: true } decor || decor == null
            || CameraTravelManager is not { } travels || travels.IsTravelling() || LeagueInfo?.DaridIcon is not { } icon || icon == null || !icon.IsOnScreen()) return;
        _isLeagueOpening = false;
        StoredPrefsHelper.SetInt(LeagueOpenedKey, 1);
        decor.GoToNextAnimationStep();
        PlaySound(_soundZoneUnlock);
    }
}
