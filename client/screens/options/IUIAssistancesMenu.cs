using MessageBoard;
using Vehicle;
using Zorvik.Kivo.Player;
using Zorvik.Vehicle;

namespace Zorvik.UI;

/// <summary>Stores the driving assists and applies them to the current race. Subclasses provide the controls.</summary>
public abstract partial class IUIAssistancesMenu : ISubMenu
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
        if (settings.AssistancesMode == AssistancesProfile.Mode.Custom)
            ApplyCustomAssistancesMode();
        else
            ApplyAssitancesMode(settings.AssistancesMode);
    }

    protected virtual void ApplyAssitancesMode(AssistancesProfile.Mode mode) => SaveAssistancesMode(mode);

    protected virtual void ApplyCustomAssistancesMode() => SaveAssistancesMode(AssistancesProfile.Mode.Custom);

    /// <summary>Returns the assists of a mode, or null if the game data doesn't have the mode.</summary>
    protected virtual AssistancesProfile? GetAssistancesProfileFromCatalog(AssistancesProfile.Mode mode) =>
        AssistanceBindings.GetAssistanceDesctiption()?.AssistancesProfiles.ElementAtOrDefault((int)mode);

    protected virtual bool CheckAssistanceModeConsistency() => true;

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
