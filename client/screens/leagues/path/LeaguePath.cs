using System.Collections;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The path through the leagues: a strip with equally wide steps for the leagues and rewards. A bar shows the player's cups.</summary>
public sealed partial class LeaguePath : Component
{
    private const int None = -1;

    /// <summary>Animation speed for cups that changed while the path was hidden.</summary>
    private const float CatchUpSpeed = 10f;

    // Width of a step, and its widths to the left and right of the marker.
    [Authored]
    internal int _imageSize = 233;

    [Authored]
    internal int _imageLeftSideSize = 109;

    [Authored]
    internal int _imageRightSideSize = 124;

    [Authored]
    internal AnimationCurve? _animationEase = AnimationCurve.Smooth((0f, 0f), (1f, 1f));

    /// <summary>Speed of the animation that presents the whole path to new players. At 1, the animation takes one second.</summary>
    [Authored]
    internal float _animationSpeed = 0.03f;

    [Authored]
    internal SoundSource? _soundIncrementPoint;

    [Authored]
    internal SoundSource? _soundUnlockStep;

    // Names of the leagues, with "%%leagueTier%%". The name of the elite league also contains "%%leagueSeasonName%%".
    [Authored]
    internal LocalizedString _standardLeagueNameTemplate = new();

    [Authored]
    internal LocalizedString _eliteLeagueNameTemplate = new();

    /// <summary>The strip and its scroll view.</summary>
    [Authored]
    internal UiRect _leagueProgressionContainer = null!;

    [Authored]
    internal ScrollView _scrollView = null!;

    // Rectangles that fill the space before the first and after the last step.
    [Authored]
    internal UiRect? _leftHiderImageTransform;

    [Authored]
    internal UiRect? _rightHiderImageTransform;

    /// <summary>Shown before the first step unless the edge of the screen would clip it.</summary>
    [Authored]
    internal Label? _startLabel;

    [Authored]
    internal UiRect _progressBarsContainer = null!;

    [Authored]
    internal UiRect _markersContainer = null!;

    [Authored]
    internal UiRect _stepValuesRoot = null!;

    [Authored]
    internal LeaguePathCursor _leagueMarker = null!;

    [Authored]
    internal FriezeProgressBar _progressBar = null!;

    [Authored]
    internal FriezeProgressBar _highestProgressBar = null!;

    // Buttons that scroll back to the player's position.
    [Authored]
    internal Button _leftCursorHintButton = null!;

    [Authored]
    internal Button _rightCursorHintButton = null!;

    [Authored]
    internal Button? _skipAnimButton;

    [Authored]
    internal LeagueValueStepMarker _valueStepMarkerModel = null!;

    [Authored]
    internal LeagueNameStepMarker _leagueNameMarkerModel = null!;

    [Authored]
    internal LeagueIconStepMarker _leagueIconMarkerModel = null!;

    [Authored]
    internal LeagueRewardMarker _leagueRewardMarkerModel = null!;

    [Authored]
    internal LeagueStepRewardMarker _stepRewardMarkerModel = null!;

    private LeaguePathData? _leaguePathData;
    private LeaguePathAssetLoader _assetLoader = null!;
    private Action<int>? _consumeRewardAction;
    private bool _initialized;

    /// <summary>Index of the last step.</summary>
    private int _nbStepsTotal = None;

    // Positions of the first and last step on the bar.
    private Vector2 _minMaxCursor = new(0f, 1f);

    // Half of the visible width, in canvas units and as a fraction of the path.
    private float _midScreenMargin;
    private float _midScreenRatio;

    public bool Initialized => _initialized;

    private static KivoPlayerRanking? Ranking => KivoPlayerProfile.Current?.Ranking;
    private List<LeaguePathSectionData> Sections => _leaguePathData?.LeagueSections ?? [];

    public void InitializeData(LeaguePathData? leagueData, LeaguePathAssetLoader assetLoader, Action<int> consumeRewardAction)
    {
        _leaguePathData = leagueData;
        _assetLoader = assetLoader;
        _consumeRewardAction = consumeRewardAction;
    }

    public void BuildProgressionBar()
    {
        IEnumerator pieces = BuildRoutine();
        while (pieces.MoveNext()) { }
    }

    /// <summary>Builds the path league by league. The bar is initialized at the end.</summary>
    internal IEnumerator BuildRoutine()
    {
        ComputeStepNumber();
        SetupBarSize();
        IEnumerator leagues = PlaceMarkers();
        while (leagues.MoveNext())
            yield return null;
        RegisterCursorHints();
        _highestProgression = 0f;
        _progression = 0f;
        _currentCupPoints = None;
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

    protected override void OnEnable()
    {
        if (TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague())
            return;
        bool hasStarted = _initialized || _initializeStepState;
        bool isOutdated = _currentCupPoints == None || _currentCupPoints != Ranking?.CupsPoints;
        if (hasStarted && isOutdated)
            return;
        if (_initialized)
            UpdateProgressBar(CatchUpSpeed);
    }

    protected override void OnFrame()
    {
        if (_initialized && _scrollView.Viewport.Size.X * 0.5f != _midScreenMargin)
            RefreshLayout();
        if (_pendingMarkers.Count > 0)
            FillNext();
        if (_startLabel != null)
        {
            _startLabel.Enabled =
                _scrollView.HorizontalNormalizedPosition * (_leagueProgressionContainer.Size.X - _scrollView.Viewport.Size.X)
                <= _startLabel.UiRect.OffsetMin.X;
        }
    }

    protected override void OnDisable() => StopAnimation();

    protected override void OnDestroy()
    {
        StopAnimation();
        UnRegisterCursorHints();
        _leaguePathData?.Delete();
        _leaguePathData = null;
        _consumeRewardAction = null;
        _leagueStepMarkers.Clear();
        _stepRewardMarkers.Clear();
        _pendingMarkers.Clear();
    }

    private void ComputeStepNumber() => _nbStepsTotal = Sections.Sum(static section => section.StepCount) - 1;

    /// <summary>Adds enough space at both ends to centre every step.</summary>
    private void SetupBarSize()
    {
        float span = _imageSize * (_nbStepsTotal + 1);
        float half = _scrollView.Viewport.Size.X * 0.5f;
        _midScreenMargin = half;
        _midScreenRatio = span > 0f ? half / span : 0f;
        float left = half - _imageLeftSideSize;
        float right = half - _imageRightSideSize;
        _leagueProgressionContainer.SetSize(UiAxis.Horizontal, span + left + right);
        _leftHiderImageTransform?.SetSize(UiAxis.Horizontal, half);
        _rightHiderImageTransform?.SetSize(UiAxis.Horizontal, half);
        if (span > 0f)
            _minMaxCursor = new Vector2(_imageLeftSideSize / span, 1f - _imageRightSideSize / span);
        ReadOnlySpan<UiRect> holders = [_progressBarsContainer, _markersContainer, _stepValuesRoot];
        foreach (UiRect holder in holders)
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
        if (_leftCursorHintButton != null)
            _leftCursorHintButton.Clicked.RemoveAllListeners();
        if (_rightCursorHintButton != null)
            _rightCursorHintButton.Clicked.RemoveAllListeners();
        if (_scrollView != null)
            _scrollView.ValueChanged.RemoveListener(OnScrolled);
    }

    private void OnScrolled(Vector2 position) => ScrollBarValueChanged(position.X);

    /// <summary>Shows on which side the player's position is while it's out of view.</summary>
    private void ScrollBarValueChanged(float value)
    {
        SetDisplayLeftCursorHint(value - _progression > _midScreenRatio);
        SetDisplayRightCursorHint(_progression - value > _midScreenRatio);
    }

    private void SetDisplayLeftCursorHint(bool isShown) => Display(_leftCursorHintButton, isShown);

    private void SetDisplayRightCursorHint(bool isShown) => Display(_rightCursorHintButton, isShown);

    private static void Display(Button hint, bool isShown)
    {
        if (hint.SceneObject.ActiveSelf != isShown)
            hint.SceneObject.SetActive(isShown);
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
