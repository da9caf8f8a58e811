using MessageBoard;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Brenik.UI;

/// <summary>Settings of the race, and the button that starts it.</summary>
public sealed class MainMenuSelectRaceSettingsPanel : MainMenuPanel
{
    private static readonly Color ENABLED_COLOR = Color.White;
    private static readonly Color DISABLED_COLOR = new(0.5f, 0.5f, 0.5f);

    [Authored]
    internal Label _raceName = null!;

    [Authored]
    internal ButtonToggle? _reverseToggle;

    [Authored]
    internal ButtonToggle _collisionToggle = null!;

    [Authored]
    internal ButtonToggle _showRacingLineToggle = null!;

    [Authored]
    internal HorizontalNavigationSelectable _lapCount = null!;

    [Authored]
    internal HorizontalNavigationSelectable _aiDifficulty = null!;

    /// <summary>Greyed out with four players.</summary>
    [Authored]
    internal SceneObject _aiPanel = null!;

    /// <summary>Hidden for championships.</summary>
    [Authored]
    internal SceneObject _lapPanel = null!;

    [Authored]
    internal SceneObject? _reversePanel;

    /// <summary>The original colours, restored while AI rivals can be chosen.</summary>
    private readonly Dictionary<Image, Color> _ownColors = [];

    private static MainMenuData.RaceSettings? Settings => Data?.SettingsChosen;

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        if (Data?.ConfigurationChosen is not { } configuration)
        {
            Logger.LogError(
                nameof(MainMenuSelectRaceSettingsPanel),
                "[MainMenuSelectRaceSettingsPanel] No Configuration found. This shouldn't happen."
            );
            return;
        }
        _raceName.Text = configuration.GetName();
        InitializeDefaultSettings();
        OnPlayerCountChanged();
    }

    public override void OnPlayerCountChanged() => EnableAIPanel(ParentMenu!.PlayerCount < UIMainMenu.NbMaxPlayers);

    // Bound to the controls.

    public void OnReverseToggleChanged(bool value) => Change(settings => settings._reverse = value);

    public void OnCollisionToggleChanged(bool value) => Change(settings => settings._collisions = value);

    public void OnRacingLineToggleChanged(bool value) => Change(settings => settings._racingLine = value);

    public void OnLapCountChanged(int newIndex) => Change(settings => settings._lapCountSettings = newIndex);

    public void OnAIDifficultyChanged(int newIndex) => Change(settings => settings._aiSettings = newIndex);

    /// <summary>Starts the race or the championship. If a championship is already in progress, asks for confirmation first.</summary>
    public void OnStartRaceButtonPressed()
    {
        if (ParentMenu is not { } menu)
            return;
        if (Data is not { ChampionshipRacesDone: > 0, IsChampionshipOver: false })
        {
            SharedRaceStart.Start(menu, isNew: true);
        }
        else if (ConfirmDialogManager.TryGetInstance is { HaveCurrentMessage: false } dialogs)
        {
            dialogs.QueueDialog(
                "MENUMULTIPLAYER_NEWSTART",
                OnAnswer,
                removeCloseButton: false,
                removeDefaultButton: false,
                shouldCloseMessageBoardAfterClick: true
            );
        }

        void OnAnswer(MessageBoardButton button)
        {
            if (button.Result == DialogButtonResult.Confirm)
                SharedRaceStart.Start(menu, isNew: true);
        }
    }

    public override void OnMenu(EventData? data)
    {
        data?.Use();
        OnStartRaceButtonPressed();
    }

    /// <summary>Starts the race when the player presses the control that the help bar shows. The menu key also works.</summary>
    public override void OnAlternativeMenu(EventData? data) => OnMenu(data);

    private static void Change(Action<MainMenuData.RaceSettings> change)
    {
        if (Settings is { } settings)
            change(settings);
    }

    /// <summary>Restores the settings of the last race, or uses the defaults.</summary>
    private void InitializeDefaultSettings()
    {
        bool isArcade = Data!.ConfigurationChosen is ArcadeConfiguration;
        if (Settings is not { } settings)
        {
            MapRace? race = SharedRaceStart.FindRace(Data, isNew: true);
            settings = new MainMenuData.RaceSettings { _lapCountSettings = Math.Max((race?.LapCount ?? 1) - 1, 0) };
            Data.SettingsChosen = settings;
        }
        // Copy the settings first: each control writes its value back as soon as it changes.
        int laps = settings._lapCountSettings;
        int rivals = settings._aiSettings;
        bool collisions = settings._collisions;
        bool line = settings._racingLine;
        bool reverse = settings._reverse;
        _lapCount.CurrentIndex = laps;
        _aiDifficulty.CurrentIndex = rivals;
        _collisionToggle.IsOn = collisions;
        _showRacingLineToggle.IsOn = line;
        if (_reverseToggle != null)
            _reverseToggle.IsOn = reverse;
        _lapPanel.SetActive(isArcade);
        if (_reversePanel != null)
            _reversePanel.SetActive(isArcade && Data.ConfigurationChosen is ArcadeConfiguration { ReverseRaceUID: not Element.NoId });
    }

    private void EnableAIPanel(bool isEnabled)
    {
        _aiDifficulty.Interactable = isEnabled;
        Color color = isEnabled ? ENABLED_COLOR : DISABLED_COLOR;
        foreach (Graphic part in _aiPanel.GetComponentsInChildren<Graphic>(includeInactive: true))
        {
            if (part is not Image image)
                part.Color = color;
            else
            {
                _ownColors.TryAdd(image, image.Color);
                image.Color = _ownColors[image] * color;
            }
        }
    }
}
