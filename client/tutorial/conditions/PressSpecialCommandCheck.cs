/*
 * Connects one event of the race HUD's special command button to the latch of a tutorial
 * condition. The data asset picks the event and sets it before registration. In a race the HUD is
 * searched immediately; otherwise the condition listens for sequence changes and searches when an
 * intro sequence starts. The race and the HUD are looked up anew on each use and not stored.
 */
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using static Sequencer;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Events of the button for the clutch and the rear wing (DRS).</summary>
public enum SpecialCommandType
{
    ClutchCommandEnabled = 0,
    ClutchPress = 1,
    DRSCommandEnabled = 2,
    DRSPress = 3,
}

public sealed class PressSpecialCommandCheckData : TutorialConditionData
{
    [Authored]
    internal SpecialCommandType _specialCommand = SpecialCommandType.ClutchPress;

    public override TutorialConditionType ConditionType => TutorialConditionType.SpecialCommandPressed;

    public override TutorialCondition CreateTutorialCondition()
    {
        var made = new PressSpecialCommandCheck();
        made.SetSpecialCommand(_specialCommand);
        return made;
    }
}

/// <summary>Met when the chosen event of the clutch or the rear wing has happened.</summary>
public sealed class PressSpecialCommandCheck() : TutorialCondition(TutorialConditionType.SpecialCommandPressed)
{
    private SpecialCommandType _specialCommandType = SpecialCommandType.ClutchPress;

    /// <summary>
    /// Null when there is no game manager or the current mode is not a Kivo race, which is how
    /// registration tells the two cases apart.
    /// </summary>
    private static IKivoRaceMode? Race => GameManager.TryGetInstance?.CurrentGameMode as IKivoRaceMode;

    public void SetSpecialCommand(SpecialCommandType type) => _specialCommandType = type;

    public override void RegisterCondition()
    {
        if (Race is not null)
        {
            Logger.Log("", "Tuto Check special command: Registered on IKivoRaceMode");
            Subscribe();
        }
        else
        {
            if (TutorialManager.TryGetInstance is { } manager)
                manager.SequenceChanged += OnSequenceChanged;
            Logger.Log("", "Tuto Check special command: Registered on SequenceChanged");
        }
        base.RegisterCondition();
    }

    /// <summary>
    /// Removes the sequence handler before looking for the HUD, since the early return would
    /// otherwise skip it.
    /// </summary>
    public override void Delete()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.SequenceChanged -= OnSequenceChanged;
        if (Find() is not { } command)
            return;
        // Detaches from all four events without consulting the chosen type, so this list has to
        // cover every event that Subscribe can attach to.
        command.ClutchEnabledEvent -= Latch;
        command.DisengageClutchEvent -= Latch;
        command.DrsAvailableEvent -= Latch;
        command.EngageDRSEvent -= Latch;
    }

    /// <summary>
    /// Gives null as soon as one link of the chain is missing, or when the specialized HUD is not a
    /// UIKivoHUD.
    /// </summary>
    private static UIKivoSpecialCommand? Find() => (Race?.MainRacer?.View?.RaceHud?.SpecializedHud as UIKivoHUD)?.SpecialCommand;

    private void OnSequenceChanged(ISequence sequence, SequenceEventType eventType)
    {
        // Other sequences, and other events of the intro, are ignored.
        if (eventType == SequenceEventType.Started && sequence is IIntroSequence)
            Subscribe();
    }

    private void Subscribe()
    {
        if (Race is null)
        {
            LogError("Not in race");
            return;
        }
        if (Find() is not { } command)
        {
            LogError("HUD not fund");
            return;
        }
        // Attaches to just the chosen event. A value without a case only logs a warning, so a new
        // enum member needs a case here and a removal in Delete.
        switch (_specialCommandType)
        {
            case SpecialCommandType.ClutchCommandEnabled:
                command.ClutchEnabledEvent += Latch;
                break;
            case SpecialCommandType.ClutchPress:
                command.DisengageClutchEvent += Latch;
                break;
            case SpecialCommandType.DRSCommandEnabled:
                command.DrsAvailableEvent += Latch;
                break;
            case SpecialCommandType.DRSPress:
                command.EngageDRSEvent += Latch;
                break;
            default:
                LogWarning($"Special command {_specialCommandType} not implemented");
                break;
        }
    }
}
