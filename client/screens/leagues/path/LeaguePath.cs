using System.Collections;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>
/// The way through the leagues: a strip wider than the screen, on which each league and each reward has a place of the same width. A bar runs to
/// the player's cups, and what it passes is his.
/// </summary>
public sealed partial class LeaguePath : Component
{
    private const int None = -1;

    /// <summary>Speed of a run to cups that changed while nobody looked.</summary>
    private const float CatchUpSpeed = 10f;

    /// <summary>The width of a place, and how much of it lies to both sides of what stands there.</summary>
    [Authored] internal int _imageSize = 233, _imageLeftSideSize = 109, _imageRightSideSize = 124;
    [Authored] internal AnimationCurve? _animationEase = AnimationCurve.Smooth((0f, 0f), (1f, 1f));

    /// <summary>Share of the way that goes by in a second when newcomers are shown the whole of it.</summary>
    [Authored] internal float _animationSpeed = 0.03f;
    [Authored(Optional = true)] internal SoundSource? _soundIncrementPoint, _soundUnlockStep;

    /// <summary>With "%%leagueSeasonName%%" and "%%leagueTier%%".</summary>
    [Authored] internal LocalizedString _standardLeagueNameTemplate = new(), _eliteLeagueNameTemplate = new();

    /// <summary>The strip, and what moves it.</summary>
    [Authored] internal UiRect _leagueProgressionContainer = null!;
    [Authored] internal ScrollView _scrollView = null!;

    /// <summary>What lies before the first and behind the last place.</summary>
    [Authored(Optional = true)] internal UiRect? _leftHiderImageTransform, _rightHiderImageTransform;

    /// <summary>Stand before the first place, as long as the screen's edge doesn't cut them.</summary>
    [Authored(Optional = true)] internal Label? _startLabel;
    [Authored] internal UiRect _progressBarsContainer = null!, _markersContainer = null!, _stepValuesRoot = null!;
    [Authored] internal LeaguePathCursor _leagueMarker = null!;
    [Authored] internal FriezeProgressBar _progressBar = null!, _highestProgressBar = null!;

    /// <summary>Buttons that lead back to the player's own place.</summary>
    [Authored] internal Button _leftCursorHintButton = null!, _rightCursorHintButton = null!;
    [Authored(Optional = true)] internal Button? _skipAnimButton;
    [Authored] internal LeagueValueStepMarker _valueStepMarkerModel = null!;
    [Authored] internal LeagueNameStepMarker _leagueNameMarkerModel = null!;
    [Authored] internal LeagueIconStepMarker _leagueIconMarkerModel = null!;
    [Authored] internal LeagueRewardMarker _leagueRewardMarkerModel = null!;
    [Authored] internal LeagueStepRewardMarker _stepRewardMarkerModel = null!;

    private LeaguePathData? _leaguePathData;
    private LeaguePathAssetLoader _assetLoader = null!;
    private Action<int>? _consumeRewardAction;
    private bool _initialized;

    /// <summary>The last place.</summary>
    private int _nbStepsTotal = None;

    // Values of the bar at the first and at the last place.
    private Vector2 _minMaxCursor = new(0f, 1f);

    // Half of what is in sight, as a length and as a part of the way.
    private float _midScreenMargin, _midScreenRatio;

    public bool Initialized => _initialized;

    private static KivoPlayerRanking? Ranking => KivoPlayerProfile.Current?.Ranking;
    private List<LeaguePathSectionData> Sections => _leaguePathData?.LeagueSections ?? [];

    public void InitializeData(LeaguePathData? leagueData, LeaguePathAssetLoader assetLoader, Action<int> consumeRewardAction) =>
        (_leaguePathData, _assetLoader, _consumeRewardAction) = (leagueData, assetLoader, consumeRewardAction);

    public void BuildProgressionBar()
    {
        for (IEnumerator pieces = BuildRoutine(); pieces.MoveNext();)
        {
        }
    }

    /// <summary>League by league. The bar is there when the last piece is.</summary>
    internal IEnumerator BuildRoutine()
    {
        ComputeStepNumber();
        SetupBarSize();
        for (IEnumerator leagues = PlaceMarkers(); leagues.MoveNext();) yield return null;
        RegisterCursorHints();
        (_highestProgression, _progression, _currentCupPoints) = (0f, 0f, None);
        if (_skipAnimButton != null)
        {
            _skipAnimButton.Clicked.AddListener(SkipAnimation);
            _skipAnimButton.SceneObject.SetActive(false);
        }
        _initialized = true;
    }

    public void BuildProgressionBarDemo()
    {
        Logger.LogWarning(nameof(LeaguePath), "BuildProgressionBarDemo Not Yet implemented, bar will be loaded normally");
        BuildProgressionBar();
    }

    public void CenterView() => Scroll(_progression);

    /// <summary>Brings what keys have selected into the middle.</summary>
    internal void ShowMarker(LeagueStepMarker marker) => Scroll(CupPointsToNormalized(marker.CupPoints));

    protected override void OnEnable()
    {
        if (TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague()) return;
        if ((_initialized || _initializeStepState) && (_currentCupPoints == None || _currentCupPoints != Ranking?.CupsPoints)) return;
        if (_initialized) UpdateProgressBar(CatchUpSpeed);
    }

    /// <summary>The window may get another shape.</summary>
    protected override void OnFrame()
    {
        if (_initialized && _scrollView.Viewport.Size.X * 0.5f != _midScreenMargin) RefreshLayout();
        if (_pendingMarkers.Count > 0) FillNext();
        FollowSelection();
        if (_startLabel != null) _startLabel.Enabled = _scrollView.HorizontalNormalizedPosition * (_leagueProgressionContainer.Size.X - _scrollView.Viewport.Size.X) <= _startLabel.UiRect.OffsetMin.X;
    }

    protected override void OnDisable() => StopAnimation();

    protected override void OnDestroy()
    {
        StopAnimation();
        UnRegisterCursorHints();
        _leaguePathData?.Delete();
        (_leaguePathData, _consumeRewardAction) = (null, null);
        _leagueStepMarkers.Clear();
        _stepRewardMarkers.Clear();
        _pendingMarkers.Clear();
    }

    private void ComputeStepNumber() => _nbStepsTotal = Sections.Sum(static section => section.StepCount) - 1;

    /// <summary>Each place can be brought into the middle of the screen.</summary>
    private void SetupBarSize()
    {
        float span = _imageSize * (_nbStepsTotal + 1), half = _scrollView.Viewport.Size.X * 0.5f;
        (_midScreenMargin, _midScreenRatio) = (half, span > 0f ? half / span : 0f);
        float left = half - _imageLeftSideSize, right = half - _imageRightSideSize;
        _leagueProgressionContainer.SetSize(UiAxis.Horizontal, span + left + right);
        _leftHiderImageTransform?.SetSize(UiAxis.Horizontal, half);
        _rightHiderImageTransform?.SetSize(UiAxis.Horizontal, half);
        if (span > 0f) _minMaxCursor = new Vector2(_imageLeftSideSize / span, 1f - _imageRightSideSize / span);
        foreach (UiRect holder in (ReadOnlySpan<UiRect>)[_progressBarsContainer, _markersContainer, _stepValuesRoot])
        {
            holder.OffsetMin = new Vector2(left, holder.OffsetMin.Y);
            holder.OffsetMax = new Vector2(-right, holder.OffsetMax.Y);
        }
    }

    private void RefreshLayout()
    {
        float seen = _scrollView.HorizontalNormalizedPosition;
        SetupBarSize();
        Scroll(seen);
    }

    private void Scroll(float position)
    {
        _scrollView.StopMovement();
        _scrollView.HorizontalNormalizedPosition = Maths.Clamp01(position);
    }

    private void RegisterCursorHints()
    {
        UnRegisterCursorHints();
        _leftCursorHintButton.Clicked.AddListener(OnLeftMarkerHintPressed);
        _rightCursorHintButton.Clicked.AddListener(OnRightMarkerHintPressed);
        _scrollView.ValueChanged.AddListener(OnScrolled);
        SetDisplayLeftCursorHint(false);
        SetDisplayRightCursorHint(false);
    }

    private void UnRegisterCursorHints()
    {
        if (_leftCursorHintButton != null) _leftCursorHintButton.Clicked.RemoveAllListeners();
        if (_rightCursorHintButton != null) _rightCursorHintButton.Clicked.RemoveAllListeners();
        if (_scrollView != null) _scrollView.ValueChanged.RemoveListener(OnScrolled);
    }

    private void OnScrolled(Vector2 position) => ScrollBarValueChanged(position.X);

    /// <summary>Says on which side the player is once he is out of sight.</summary>
    private void ScrollBarValueChanged(float value)
    {
        SetDisplayLeftCursorHint(value - _progression > _midScreenRatio);
        SetDisplayRightCursorHint(_progression - value > _midScreenRatio);
    }

    private void SetDisplayLeftCursorHint(bool isShown) => Display(_leftCursorHintButton, isShown);
    private void SetDisplayRightCursorHint(bool isShown) => Display(_rightCursorHintButton, isShown);

    private static void Display(Button hint, bool isShown)
    {
        if (hint.SceneObject.ActiveSelf != isShown) hint.SceneObject.SetActive(isShown);
    }

    private void OnLeftMarkerHintPressed()
    {
        SetDisplayLeftCursorHint(false);
        CenterView();
    }

    private void OnRightMarkerHintPressed()
    {
        SetDisplayRightCursorHint(false);
        CenterView();
    }
}
