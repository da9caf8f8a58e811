using MessageBoard;
using Vehicle;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Vehicle;
using static AssistancesProfile;

namespace Zorvik.UI;

/// <summary>Stores the driving assists, as values from 0 to 1, and applies them to the current race. Subclasses provide the controls.</summary>
public abstract class IUIAssistancesMenu : ISubMenu
{
    private const string DefaultValuesDialog = "ASSISTANCES_DEFAULT";

    private readonly List<Dynamics> _opponentsDynamics = [];
    private Racer? _player;
    private Dynamics? _playerDynamics;

    /// <summary>Dynamics of the player's car, or null outside a race.</summary>
    public Dynamics? PlayerDynamics => _playerDynamics;
    public List<Dynamics> OpponentsDynamics => _opponentsDynamics;

    /// <summary>Whether the player has changed an assist since the menu was created.</summary>
    public bool AssistsHaveChanged { get; set; }

    protected static KivoSettingsProfile? Settings => GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile as KivoSettingsProfile;

    private static IRaceMode? Race => GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;

    /// <summary>Asks for confirmation before resetting the assists.</summary>
    public virtual void SetDefaultValues() =>
        ConfirmDialogManager.TryGetInstance?.QueueDialog(
            DefaultValuesDialog,
            OnDefaultValueConfirm,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );

    public virtual void SaveSteeringSensitivity(float sensitivity) =>
        StoredPrefsHelper.SetFloat(KivoConstants.SENSITIVITY_KEY, sensitivity);

    protected override void OnWake()
    {
        base.OnWake();
        FindCars();
        UpdateUI();
        if (CheckAssistanceModeConsistency())
            LoadAssistancesMode();
        else
            ApplyCustomAssistancesMode();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        ApplyStoredValues();
    }

    /// <summary>
    /// Applies all stored values to the current race. The stability assistance can be higher than stored, because some controls need it.
    /// </summary>
    protected virtual void ApplyStoredValues()
    {
        if (Race?.MainRacer is { Actor.HasDynamics: true } player)
            player.ApplyAssistancesSettings();
    }

    protected override void OnDestroy()
    {
        _player = null;
        _playerDynamics = null;
        _opponentsDynamics.Clear();
        base.OnDestroy();
    }

    /// <summary>Override to show the stored values.</summary>
    protected virtual void UpdateUI() { }

    protected virtual void OnDefaultValueConfirm(MessageBoardButton button) { }

    protected virtual void LoadAssistancesMode()
    {
        if (Settings is not { } settings)
            return;
        if (settings.AssistancesMode == Mode.Custom)
            ApplyCustomAssistancesMode();
        else
            ApplyAssitancesMode(settings.AssistancesMode);
    }

    protected virtual void ApplyAssitancesMode(Mode mode) => SaveAssistancesMode(mode);

    protected virtual void ApplyCustomAssistancesMode() => SaveAssistancesMode(Mode.Custom);

    /// <summary>Returns the assists of a mode, or null if the game data doesn't have the mode.</summary>
    protected virtual AssistancesProfile? GetAssistancesProfileFromCatalog(Mode mode) =>
        AssistanceBindings.GetAssistanceDesctiption()?.AssistancesProfiles.ElementAtOrDefault((int)mode);

    protected virtual bool CheckAssistanceModeConsistency() => true;

    protected virtual void ApplyBrakingAssistanceToDynamics(float value)
    {
        if (PlayerDynamics is not { } car)
            return;
        car.AutoBrakingCoefficient = AssistanceBindings.EvaluateAutoBrakingCoefficient(value);
        car.Analyzer.JumpCautionCoefficient = AssistanceBindings.EvaluateJumpCautionCoefficient(value);
    }

    protected virtual void ApplyAccelerationAssistanceToDynamics(float value)
    {
        if (PlayerDynamics is { } car)
            car.AutoVelocityCoefficient = AssistanceBindings.EvaluateAutoVelocityCoefficient(value);
    }

    protected virtual void ApplySteeringAssistanceToDynamics(float value)
    {
        if (PlayerDynamics is not { } car)
            return;
        car.AutoSteeringControlCoefficient = AssistanceBindings.EvaluateAutoSteeringControlCoefficient(value);
        car.AutoSteeringControlMaxVelocity = AssistanceBindings.EvaluateAutoSteeringControlMaxVelocity(value);
    }

    /// <summary>Applies the stability assist to the player's car, and adjusts the rivals' cars to match.</summary>
    protected virtual void ApplyStabilityAssistanceToDynamics(float value)
    {
        if (PlayerDynamics is null)
            return;
        ChooseStability(value);
        foreach (Dynamics rival in OpponentsDynamics)
            IRaceMode.ApplyRivalAssistance(rival, value);
    }

    /// <summary>Applies this value, or the value that the player's controls require, whichever is higher.</summary>
    protected void ChooseStability(float value) => _player?.ChooseStabilityAssistance(value);

    protected virtual void ApplyTractionControlAssistanceToDynamics(float value) =>
        Logger.LogError(nameof(IUIAssistancesMenu), "Traction Control not yet implemented");

    protected virtual void SaveAssistancesMode(Mode mode)
    {
        if (Settings is not { } settings)
            return;
        settings.AssistancesMode = mode;
        StoredPrefsHelper.SetInt(KivoConstants.ASSISTANCE_MODE_KEY, (int)mode);
    }

    protected virtual void SaveBrakingAssistance(float value)
    {
        if (Settings is not { } settings)
            return;
        settings.BrakingAssistance = value;
        if (settings.AssistancesMode != Mode.Custom)
            return;
        settings.CustomAssistBrakes = value;
        StoredPrefsHelper.SetFloat(KivoConstants.ASSISTANCE_CUSTOM_BRAKES_KEY, value);
    }

    protected virtual void SaveAccelerationAssistance(float value)
    {
        if (Settings is { } settings)
            settings.AccelerationAssistance = value;
    }

    protected virtual void SaveSteeringAssistance(float value)
    {
        if (Settings is not { } settings)
            return;
        settings.SteeringAssistance = value;
        if (settings.AssistancesMode != Mode.Custom)
            return;
        settings.CustomAssistSteering = value;
        StoredPrefsHelper.SetFloat(KivoConstants.ASSISTANCE_CUSTOM_STEERING_KEY, value);
    }

    protected virtual void SaveStabilityAssistance(float value)
    {
        if (Settings is not { } settings)
            return;
        settings.AntiSkiddingAssistance = value;
        if (settings.AssistancesMode != Mode.Custom)
            return;
        settings.CustomAssistStability = value;
        StoredPrefsHelper.SetFloat(KivoConstants.ASSISTANCE_CUSTOM_STABILITY_KEY, value);
    }

    protected virtual void SaveTractionControlAssistance(float value)
    {
        if (Settings is { } settings)
            settings.TractionControlAssistance = value;
    }

    /// <param name="awareness">Above 0 the braking assist also reacts to other cars.</param>
    protected virtual void SaveAssistanceAIAwareness(int awareness)
    {
        if (GameManager.HasInstance)
            StoredPrefsHelper.SetInt(KivoConstants.ASSIST_AI_AWARENESS_KEY, awareness);
    }

    protected virtual void SaveRacingLineType(RacingLineDrawMode mode)
    {
        if (Settings is not { } settings)
            return;
        settings.RacingLineDrawMode = mode;
        StoredPrefsHelper.SetInt(KivoConstants.RACING_LINE_DRAW_MODE_KEY, (int)mode);
    }

    private void FindCars()
    {
        _opponentsDynamics.Clear();
        if (Race is not { } race)
            return;
        _player = race.MainRacer;
        _playerDynamics = DynamicsOf(_player);
        foreach (Racer racer in race.Racers)
            if (!ReferenceEquals(racer, _player) && DynamicsOf(racer) is { } rival)
                _opponentsDynamics.Add(rival);

        static Dynamics? DynamicsOf(Racer? racer) => racer?.Actor is { HasDynamics: true } car ? car.Dynamics : null;
    }
}
