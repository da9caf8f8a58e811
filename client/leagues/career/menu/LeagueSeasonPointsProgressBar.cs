using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>
/// Shows the player's points between the limits for demotion and promotion. A second bar adds the points from current competitions.
/// </summary>
public sealed partial class LeagueSeasonPointsProgressBar : ILeagueUIBehaviour
{
    /// <summary>Shows the progress by its fill amount or its width.</summary>
    [Authored]
    internal Image? _progressBar;

    // Shown at the ends of the bar. The first league has no demotion, and the last league has no promotion.
    [Authored]
    internal SceneObject? _firstLeagueGroup;

    [Authored]
    internal SceneObject? _lastLeagueGroup;

    [Authored]
    internal SceneObject? _demotionGroup;

    [Authored]
    internal SceneObject? _promotionGroup;

    // The zones for demotion and promotion. They must have the same width.
    [Authored]
    internal UiRect? _demotionRectTransform;

    [Authored]
    internal UiRect? _promotionRectTransform;

    [Authored]
    internal UiRect? _pointsMarkTransform;

    [Authored]
    internal Label? _downPointsText;

    [Authored]
    internal Label? _upPointsText;

    [Authored]
    internal Label? _playerPointsText;

    /// <summary>Size of a zone relative to the league's range of points.</summary>
    [Authored]
    internal float _deltaRatio = 0.2f;

    private QuorLeagueProfile? _leagueProfile;
    private LeagueLevel _minLeagueLevel;
    private LeagueLevel _maxLeagueLevel = LeagueLevel.Legend;
    private LeagueLevel _currentLeagueLevel = LeagueLevel.Legend;

    /// <summary>0 at the limit for demotion, 1 at the limit for promotion.</summary>
    private float _pointRatio;
    private bool _initializing;
    private bool _waitForUpdateToDrawProgress;

    private bool IsFirstLeague => _currentLeagueLevel == _minLeagueLevel;
    private bool IsLastLeague => _currentLeagueLevel == _maxLeagueLevel;
    private float ZoneWidth => _promotionRectTransform != null ? _promotionRectTransform.Size.X : 0f;

    public override void Init(QuorLeagueProfile? profile)
    {
        if (profile is null || !DatabaseManager.HasInstance)
            return;
        _leagueProfile = profile;
        _minLeagueLevel = LeagueHelpers.GetMinLeagueLevel();
        _maxLeagueLevel = LeagueHelpers.GetMaxLeagueLevel();
        _currentLeagueLevel = profile.LeagueLevel;
        float points = FormatHelper.FormatLeaguePoints(profile.Points);
        (float down, float up) = GetLimits();
        _pointRatio = up == down ? 0f : (points - down) / (up - down);
        ShowEnd(_demotionGroup, _firstLeagueGroup, IsFirstLeague);
        ShowEnd(_promotionGroup, _lastLeagueGroup, IsLastLeague);
        if (_downPointsText != null)
            _downPointsText.Text = IsFirstLeague ? "" : $"{down}";
        if (_upPointsText != null)
            _upPointsText.Text = IsLastLeague ? "" : $"{up}";
        if (_playerPointsText != null)
            _playerPointsText.Text = $"{points}";
        _initializing = true;
        // An active component draws in the next frame, an inactive one in OnEnable.
        _waitForUpdateToDrawProgress = IsActiveAndEnabled;
    }

    public void DrawProgress()
    {
        _initializing = false;
        if (_pointRatio < 0f && !IsFirstLeague)
            DrawInDemotionRange(_pointRatio);
        else if (_pointRatio > 1f && !IsLastLeague)
            DrawInPromotionRange(_pointRatio);
        else
            DrawInLeagueRange(_pointRatio);
        if (!_waitForUpdateToDrawProgress)
            InitPotentialPoints();
    }

    public void DrawInDemotionRange(float pointRatio)
    {
        if (Fill(0f))
            PlaceMark(_demotionRectTransform, Maths.Clamp01((_deltaRatio + pointRatio) / _deltaRatio) * ZoneWidth);
    }

    public void DrawInPromotionRange(float pointRatio)
    {
        if (Fill(1f))
            PlaceMark(_promotionRectTransform, Maths.Clamp01((pointRatio - 1f) / _deltaRatio) * ZoneWidth);
    }

    public void DrawInLeagueRange(float pointRatio)
    {
        float part = Maths.Clamp01(pointRatio);
        if (Fill(part) && _progressBar is { } bar)
            PlaceMark(bar.UiRect, (bar.Kind == ImageKind.Filled ? part : 1f) * bar.UiRect.Size.X);
    }

    protected override void OnEnable()
    {
        if (_initializing)
            DrawProgress();
    }

    protected override void OnFrame()
    {
        if (!_waitForUpdateToDrawProgress)
            return;
        _waitForUpdateToDrawProgress = false;
        DrawProgress();
    }

    protected override void OnDestroy()
    {
        _leagueProfile = null;
        _eventBoardList = [];
    }

    private static void ShowEnd(SceneObject? zone, SceneObject? end, bool isLast)
    {
        if (zone != null)
            zone.SetActive(!isLast);
        if (end != null)
            end.SetActive(isLast);
    }

    /// <summary>Returns the league's limits for demotion and promotion.</summary>
    private (float Down, float Up) GetLimits() =>
        MapElementCatalog.Current?.FindLeague(_currentLeagueLevel) is { } league
            ? (FormatHelper.FormatLeaguePoints(league.DownPoints), FormatHelper.FormatLeaguePoints(league.UpPoints))
            : (0f, 0f);

    /// <summary>Fills the bar. Returns false if the layout isn't ready yet. The bar is then filled again in the next frame.</summary>
    private bool Fill(float part)
    {
        if (_progressBar is not { } bar || bar == null)
            return false;
        if (bar.Kind == ImageKind.Filled)
            bar.FillAmount = part;
        else
            bar.Transform.LocalScale = bar.Transform.LocalScale with { X = part };
        if (bar.UiRect.Size.X > 0f)
            return true;
        _waitForUpdateToDrawProgress = true;
        return false;
    }

    /// <param name="deltaX">Distance from the left edge of the target.</param>
    private void PlaceMark(UiRect? transformToPlaceOn, float deltaX)
    {
        if (_pointsMarkTransform != null && transformToPlaceOn is { } target && target != null)
            _pointsMarkTransform.Position = target.TransformPoint(new Vector3(deltaX - target.Pivot.X * target.Size.X, 0f, 0f));
    }
}
