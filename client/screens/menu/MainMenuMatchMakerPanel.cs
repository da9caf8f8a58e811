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

/// <summary>
/// The search for a duel's rival: the player waits, or cancels, until somebody is found and the duel begins. Every other end leads home.
/// </summary>
public sealed partial class MainMenuMatchMakerPanel : MainMenuPanel
{
    /// <summary>Real time in which the players look at each other.</summary>
    private const float SecondsBeforeDuel = 3f;

    /// <summary>A rival whose car takes longer is met without it.</summary>
    private const float CarLoadTimeout = 10f;

    [Authored] internal LoadingScreenPlayerPresentation _playerPresentation = null!, _opponentPresentation = null!;
    [Authored(Optional = true)] internal MatchMakerRivalGarage? _matchMakerRivalGarage;
    [Authored] internal SceneObject _searchPanel = null!;
    [Authored] internal Image _progressBar = null!;

    /// <summary>In seconds, until the match maker says it better.</summary>
    [Authored] internal float _searchDuration = 30f;
    [Authored] internal SceneObject _lookingForAnOpponentText = null!, _expandingOpponentSearchText = null!;
    [Authored] internal ClipPlayer _versusAnim = null!;
    [Authored] internal SceneObject _versusTxt = null!;
    [Authored] internal Button _cancelBtn = null!;

    /// <summary>Says that the cars won't collide.</summary>
    [Authored] internal SceneObject _removeCollisionEnabledContainer = null!;

    /// <summary>In seconds of the game's time.</summary>
    [Authored] internal float _revealDuration = 1f;

    private bool _isMatchMakingStarted;
    private float _currentTime;
    private RoutineEx? _start;
    private Listeners<Action> _opponentRevealed;

    /// <summary>The player has seen who it is.</summary>
    public event Action OpponentRevealed { add => _opponentRevealed.Add(value); remove => _opponentRevealed.Remove(value); }

    public Button CancelBtn => _cancelBtn;

    private MatchMakerRivalGarage? RivalGarage => _matchMakerRivalGarage != null ? _matchMakerRivalGarage : null;

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        parentMenu.HideHeader();
        parentMenu.BackgroundSwitcher?.ShowMatchMakerBackground();
        parentMenu.CarCamera?.SetMatchMakingPosition(false);
        parentMenu.OnPanelChanged += OnPanelChanged;
        Reset();
    }

    /// <summary>Each search begins without a rival.</summary>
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
        (_currentTime, _progressBar.FillAmount) = (0f, 0f);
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
        if (_cancelBtn.Interactable) HandleCancel();
    }

    protected override void OnFrame()
    {
        if (!_isMatchMakingStarted) return;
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
        // The button gives the back key to the menu as it goes.
        BackButton.TryGetInstance?.Disable();
        _removeCollisionEnabledContainer.SetActive(AreCollisionsRemoved(opponent));
        // A popup may hide the panel meanwhile, and the rival won't wait.
        _start = RoutineManager.Start(RevealOpponent());
    }

    private IEnumerator RevealOpponent()
    {
        for (float waited = 0f; RivalGarage is { IsCarLoaded: false } && waited < CarLoadTimeout; waited += Clock.UnscaledFrameTime) yield return null;
        RivalGarage?.ShowChassis();
        _opponentPresentation.Show();
        StartVersusAnim();
        for (float shown = 0f; shown < _revealDuration; shown += Clock.FrameTime) yield return null;
        _opponentRevealed.Alive?.Invoke();
        yield return StartDuelDelayed();
    }

    private IEnumerator StartDuelDelayed()
    {
        yield return SecondsBeforeDuel;
        _start = null;
        // The rival may have gone while another error was shown.
        if (GSRTManager.Instance.RTSessionInfo is not null)
        {
            UIMainMenu.SetInitialPanelToDisplay(InitialPanelType.Duel);
            MainMenuRaceSelector.Instance.StartDuelMode(MatchMaker.Instance.RaceUID);
        }
        // Still here: there is nobody, or this game doesn't know the race.
        if (GameManager.Instance.CurrentGameMode is Common.MainMenu.MainMenu) OnOpponentSearchError();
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

    /// <summary>Beginners race through each other, but for the time that each drives alone.</summary>
    private static bool AreCollisionsRemoved(KivoPublicPlayerProfile? opponent)
    {
        DatabaseManager database = DatabaseManager.Instance;
        if (database.GetCatalog<KivoRacesCatalog>()?.FindRace(MatchMaker.Instance.RaceUID) is KivoRace { Segment: SegmentType.Qualifying }
            || database.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoDuelSettings
                is not { DisplayRemoveCollisionEnabledInMatchmaking: true } settings) return false;
        int own = KivoPlayerProfile.Current?.Ranking.LeagueTier ?? 0;
        return settings.MininumLeagueTierToRemoveCollision >= Math.Max(Math.Max(opponent?.Ranking.LeagueTier ?? 0, 0), own);
    }
}
