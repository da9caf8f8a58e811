using Zorvik.Missions;
using MenuMode = Zorvik.Common.MainMenu.MainMenu;

namespace Zorvik.Kivo.Missions;

/// <summary>A mission that is completed in the menus.</summary>
public abstract class MenuMission<T> : IGenericMission<T>
    where T : IMissionData, new()
{
    /// <summary>Activates the mission. The mission only listens to events while the main menu is open.</summary>
    public override void Activate()
    {
        base.Activate();
        if (GameManager.TryGetInstance?.CurrentGameMode is MenuMode && !IsFinished())
            SetSubscribed(true);
    }

    public override void Deactivate()
    {
        SetSubscribed(false);
        base.Deactivate();
    }

    public override void OnGameModeStarted(IGameMode gameMode)
    {
        if (gameMode is MenuMode && !IsFinished())
            SetSubscribed(true);
    }

    public override void OnGameModeStopped(IGameMode gameMode)
    {
        if (gameMode is MenuMode)
            SetSubscribed(false);
    }

    /// <summary>Registers or removes the listeners in the menu.</summary>
    /// <param name="isOn">May be true several times in a row. Listeners must only be registered once.</param>
    protected abstract void SetSubscribed(bool isOn);
}

/// <summary>A menu mission that is either completed or not.</summary>
public abstract class MenuFlagMission : MenuMission<GenericMissionData>
{
    public override bool IsFinished() => _data?.IsFinished == true;

    public override float GetProgress() => IsFinished() ? 1f : 0f;

    public override string GetFormattedProgression() => $"{GetProgress()}/ 1";

    public override void ForceFinishMission() => Finish();

    private protected void Finish()
    {
        if (_data is { } data)
            data.IsFinished = true;
    }
}
