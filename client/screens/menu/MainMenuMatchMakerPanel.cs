using System.Collections;
using Database;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Transition.UI;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Shows the search for an opponent, which leads to a duel or back to the home page.</summary>
public sealed partial class MainMenuMatchMakerPanel : MainMenuPanel
{
    /// <summary>Real seconds between the end of the reveal and the start of the duel.</summary>
    private const float SecondsBeforeDuel = 3f;

    /// <summary>Seconds to wait for the rival's car. After that the rival is shown without it.</summary>
    private const float CarLoadTimeout = 10f;

    [Authored]
    internal LoadingScreenPlayerPresentation _playerPresentation = null!;

    [Authored]
    internal LoadingScreenPlayerPresentation _opponentPresentation = null!;

    [Authored]
    internal MatchMakerRivalGarage? _matchMakerRivalGarage;

    [Authored]
    internal SceneObject _searchPanel = null!;

    [Authored]
    internal Image _progressBar = null!;

    /// <summary>Expected duration of the search in seconds. Replaced as soon as the match maker provides its own value.</summary>
    [Authored]
    internal float _searchDuration = 30f;

    [Authored]
    internal SceneObject _lookingForAnOpponentText = null!;

    [Authored]
    internal SceneObject _expandingOpponentSearchText = null!;

    [Authored]
    internal ClipPlayer _versusAnim = null!;

    [Authored]
    internal SceneObject _versusTxt = null!;

    [Authored]
    internal Button _cancelBtn = null!;

    /// <summary>Shows that collisions are disabled.</summary>
    [Authored]
    internal SceneObject _removeCollisionEnabledContainer = null!;

    /// <summary>In seconds of game time.</summary>
    [Authored]
    internal float _revealDuration = 1f;

    private bool _isMatchMakingStarted;
    private float _currentTime;
    private RoutineEx? _start;
    private Listeners<Action> _opponentRevealed;

    /// <summary>Raised when the opponent has been shown.</summary>
    public event Action OpponentRevealed
    {
        add => _opponentRevealed.Add(value);
        remove => _opponentRevealed.Remove(value);
    }

    public Button CancelBtn => _cancelBtn;

    private MatchMakerRivalGarage? RivalGarage => _matchMakerRivalGarage.Alive;

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        parentMenu.HideHeader();
        parentMenu.BackgroundSwitcher?.ShowMatchMakerBackground();
        parentMenu.CarCamera?.SetMatchMakingPosition(false);
        parentMenu.OnPanelChanged += OnPanelChanged;
        Reset();
    }

    /// <summary>Resets the panel before a search.</summary>
    public void Reset()
    {
        _start?.Stop();
        _start = null;
        _playerPresentation.Initialize(KivoPlayerProfile.Current);
        _opponentPresentation.Hide();
        RivalGarage?.HideChassis();
        StopVersusAnim();
        _removeCollisionEnabledContainer.SetActive(false);
        ShowTextObject(_lookingForAnOpponentText);
        _currentTime = 0f;
        _progressBar.FillAmount = 0f;
        _searchPanel.SetActive(true);
    }

    public override void Hide()
    {
        RivalGarage?.HideChassis();
        base.Hide();
    }

    // Bound to the button.
    public void OnCancelButtonPressed()
    {
        if (_cancelBtn.Interactable)
            HandleCancel();
    }

    protected override void OnFrame()
    {
        if (!_isMatchMakingStarted)
            return;
        _currentTime += Clock.FrameTime;
        _progressBar.FillAmount = Maths.Clamp01(_currentTime / _searchDuration);
    }

    protected override void OnDestroy()
    {
        _start?.Stop();
        RemoveMatchMakingEvents();
        base.OnDestroy();
    }

    private void ShowTextObject(SceneObject textObject)
    {
        _lookingForAnOpponentText.SetActive(ReferenceEquals(textObject, _lookingForAnOpponentText));
        _expandingOpponentSearchText.SetActive(ReferenceEquals(textObject, _expandingOpponentSearchText));
    }

    private void SetupSearchingMode()
    {
        _isMatchMakingStarted = true;
        _cancelBtn.SceneObject.SetActive(MatchMaker.Instance.IsCancellable());
        _cancelBtn.Interactable = true;
        ParentMenu?.RefreshSelection();
    }

    private void HandleCancel()
    {
        _isMatchMakingStarted = false;
        _cancelBtn.Interactable = false;
        MatchMaker.Instance.CancelOpponentSearch();
    }

    private void SetupOpponentFoundMode(KivoPublicPlayerProfile? opponent)
    {
        _isMatchMakingStarted = false;
        _opponentPresentation.Initialize(opponent);
        RivalGarage?.LoadOpponentCar(opponent);
        _searchPanel.SetActive(false);
        _cancelBtn.SceneObject.SetActive(false);
        // Hiding the cancel button has enabled the back key again. Disable the key now.
        BackButton.TryGetInstance?.DisableAndCloseDialog();
        _removeCollisionEnabledContainer.SetActive(AreCollisionsRemoved(opponent));
        // A popup may hide this panel, which stops the panel's routines. The duel must start anyway.
        _start = RoutineManager.Start(RevealOpponent());
    }

    private IEnumerator RevealOpponent()
    {
        for (float waited = 0f; RivalGarage is { IsCarLoaded: false } && waited < CarLoadTimeout; waited += Clock.UnscaledFrameTime)
            yield return null;
        RivalGarage?.ShowChassis();
        _opponentPresentation.Show();
        StartVersusAnim();
        for (float shown = 0f; shown < _revealDuration; shown += Clock.FrameTime)
            yield return null;
        _opponentRevealed.Alive?.Invoke();
        yield return StartDuelDelayed();
    }

    private IEnumerator StartDuelDelayed()
    {
        yield return SecondsBeforeDuel;
        _start = null;
        // The session is null if the opponent has left in the meantime.
        if (GSRTManager.Instance.RTSessionInfo is not null)
        {
            UIMainMenu.SetInitialPanelToDisplay(InitialPanelType.Duel);
            MainMenuRaceSelector.Instance.StartDuelMode(MatchMaker.Instance.RaceUID);
        }
        // The duel hasn't started: the opponent has left, or this game doesn't have the race.
        if (GameManager.Instance.CurrentGameMode is Common.MainMenu.MainMenu)
            OnOpponentSearchError();
    }

    private void StartVersusAnim()
    {
        _versusTxt.SetActive(true);
        _versusAnim.Rewind();
        _versusAnim.Play();
    }

    private void StopVersusAnim()
    {
        _versusTxt.SetActive(false);
        _versusAnim.Stop();
    }

    /// <summary>Returns whether to show that collisions are disabled. This depends on the game settings and on both players' leagues.</summary>
    private static bool AreCollisionsRemoved(KivoPublicPlayerProfile? opponent)
    {
        DatabaseManager database = DatabaseManager.Instance;
        if (
            database.GetCatalog<KivoRacesCatalog>()?.FindRace(MatchMaker.Instance.RaceUID) is KivoRace { Segment: SegmentType.Qualifying }
            || database.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoDuelSettings
                is not { DisplayRemoveCollisionEnabledInMatchmaking: true } settings
        )
            return false;
        int own = KivoPlayerProfile.Current?.Ranking.LeagueTier ?? 0;
        return settings.MininumLeagueTierToRemoveCollision >= Math.Max(Math.Max(opponent?.Ranking.LeagueTier ?? 0, 0), own);
    }
}
