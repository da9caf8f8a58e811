using Zorvik.Kivo.Race;

namespace Zorvik.UI;

/// <summary>Shows a spinner or a text while a duel waits for its start time.</summary>
public sealed class WaitingForSyncIndicator : Component
{
    [Authored]
    internal SceneObject _loader = null!;

    [Authored]
    internal SceneObject _words = null!;

    private IRaceMode? _raceMode;

    public void OnWaitingForSync(bool isWaiting) => _loader.SetActive(isWaiting);

    protected override void OnEnable()
    {
        _raceMode = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
        if (_raceMode is not null)
            _raceMode.WaitingForSyncEvent += OnWaitingForSync;
    }

    protected override void OnFirstFrame() => _loader.SetActive(false);

    protected override void OnFrame() => _words.SetActive(_raceMode is DuelRaceMode { IsWaitingOnGrid: true });

    protected override void OnDisable()
    {
        if (_raceMode != null)
            _raceMode.WaitingForSyncEvent -= OnWaitingForSync;
    }
}
