using Zorvik.Savegame;

namespace Zorvik.Common.Player;

/// <summary>How the player likes to play.</summary>
public abstract class ISettingsProfile : IProfile, ISavable
{
    private GameDifficulty _gameDifficulty = GameDifficulty.Medium;
    private Action<GameDifficulty>? _gameDifficultyChangedEvent;

    public virtual event Action<GameDifficulty> GameDifficultyChangedEvent
    {
        add => _gameDifficultyChangedEvent = _gameDifficultyChangedEvent - value + value;
        remove => _gameDifficultyChangedEvent -= value;
    }

    public virtual GameDifficulty GameDifficulty
    {
        get => _gameDifficulty;
        set
        {
            if (_gameDifficulty == value) return;
            _gameDifficulty = value;
            if (Utils.IsActionValid(ref _gameDifficultyChangedEvent)) _gameDifficultyChangedEvent(value);
        }
    }

    public virtual ControllerMode ControllerMode { get; set; }
    public virtual AssistancesProfile.Mode AssistancesMode { get; set; } = AssistancesProfile.Mode.Novice;

    // How much the driving aids help, from 0 to 1.
    public virtual float BrakingAssistance { get; set; }
    public virtual float SteeringAssistance { get; set; }
    public virtual float AntiSkiddingAssistance { get; set; }

    public abstract JSONNode SaveToJSON(Savegame.Savegame.Param? param);

    public abstract bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param);
}
