/*
 * Latches when a chosen game mode starts, optionally after a delay. Registration either latches at
 * once in the main menu or listens to the tutorial manager's game mode event. The handler filters
 * by mode type and then latches directly or through a routine. Mode and delay must be set before
 * registration.
 */
using System.Collections;
using static GameManager;

namespace Zorvik.Kivo.Tutorial;

public sealed class StartGameModeCheckData : TutorialConditionData
{
    [Authored]
    internal DunvikGameModes _gameMode = DunvikGameModes.MainMenu;

    /// <summary>In real seconds.</summary>
    [Authored]
    internal float _delay;

    public override TutorialConditionType ConditionType => TutorialConditionType.StartGameModeCheck;

    public override TutorialCondition CreateTutorialCondition()
    {
        var made = new StartGameModeCheck();
        made.SetData(_gameMode, _delay);
        return made;
    }
}

/// <summary>Met when the given game mode has started. Met immediately if the main menu is open.</summary>
public sealed class StartGameModeCheck() : TutorialCondition(TutorialConditionType.StartGameModeCheck)
{
    private DunvikGameModes _gameMode = DunvikGameModes.MainMenu;
    private float _delay;

    public void SetData(DunvikGameModes gameMode, float delay)
    {
        _gameMode = gameMode;
        _delay = delay;
    }

    public override void RegisterCondition()
    {
        base.RegisterCondition();
        // This branch consults neither the configured mode nor the delay; both matter only on the
        // event path.
        if (GameManager.TryGetInstance?.CurrentGameMode is Common.MainMenu.MainMenu)
            Latch();
        else if (TutorialManager.TryGetInstance is { } manager)
            manager.GameModeStartedEvent += OnGameModeStarted;
    }

    public override void Delete()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.GameModeStartedEvent -= OnGameModeStarted;
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        // The type is read from the game manager, not from the argument.
        if (GameManager.Instance.CurrentGameModeType != _gameMode)
            return;
        // Zero or a negative delay latches within the event itself, while 1.5 starts a routine
        // that yields 1.5 before latching.
        if (_delay <= 0f)
            Latch();
        else
            RoutineManager.Start(LatchLater());
    }

    private IEnumerator LatchLater()
    {
        yield return _delay;
        Latch();
    }
}
