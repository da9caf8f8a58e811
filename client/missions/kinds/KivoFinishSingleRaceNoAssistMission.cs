using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Serialization;
using Zorvik.UI;
using AssistanceType = Zorvik.Common.Player.ISettingsProfile.AssistanceType;

namespace Zorvik.Missions;

/// <summary>Requires single races without driving assists. Only the settings at the finish count.</summary>
public sealed class KivoFinishSingleRaceNoAssistMission : KivoFinishSingleRaceMission
{
    [DtdSerializeField]
    internal bool _noBrakingAssistance = true;

    [DtdSerializeField]
    internal bool _noSteeringAssistance = true;

    private KivoSettingsProfile? _settings;
    private bool _usedBrakingAssistance;
    private bool _usedSteeringAssistance;

    public override string GenerateMissionDetailsString()
    {
        string[] forbidden = [.. _noBrakingAssistance ? ["Braking"] : (string[])[], .. _noSteeringAssistance ? ["Steering"] : (string[])[]];
        return $"Win {RaceCount} single race(s) without {string.Join('/', forbidden)} assistance{SegmentDetails}";
    }

    public override void SetLocalizedDescription(LocalizedRichText textComponent) => SetCountedDescription(textComponent);

    public override void OnGameModeStarted(IGameMode gameMode)
    {
        base.OnGameModeStarted(gameMode);
        SubscribeToSettings(gameMode is IRaceMode ? KivoPlayerProfile.Current?.SettingsProfile as KivoSettingsProfile : null);
    }

    public override void OnGameModeStopped(IGameMode gameMode)
    {
        base.OnGameModeStopped(gameMode);
        SubscribeToSettings(null);
    }

    public override void Deactivate()
    {
        SubscribeToSettings(null);
        base.Deactivate();
    }

    protected override bool AreValidationConditionsMet(IRaceMode raceMode) =>
        base.AreValidationConditionsMet(raceMode)
        && !(_noBrakingAssistance && _usedBrakingAssistance)
        && !(_noSteeringAssistance && _usedSteeringAssistance);

    private void SubscribeToSettings(KivoSettingsProfile? settings)
    {
        if (_settings is { } former)
            former.AssistanceChangedEvent -= OnAssistanceChanged;
        _settings = settings;
        if (settings is null)
            return;
        settings.AssistanceChangedEvent += OnAssistanceChanged;
        _usedBrakingAssistance = settings.BrakingAssistance != 0f;
        _usedSteeringAssistance = settings.SteeringAssistance != 0f;
    }

    private void OnAssistanceChanged(AssistanceType type, float value)
    {
        if (type == AssistanceType.Braking)
            _usedBrakingAssistance = value != 0f;
        else if (type == AssistanceType.Steering)
            _usedSteeringAssistance = value != 0f;
    }
}
