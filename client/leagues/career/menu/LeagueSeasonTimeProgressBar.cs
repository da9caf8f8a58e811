using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>Shows the elapsed time of the season and the start of each competition.</summary>
public sealed class LeagueSeasonTimeProgressBar : ILeagueUIBehaviour
{
    private const float MinStep = 0.0005f;

    [Authored]
    internal Image? _progressBar;

    [Authored]
    internal Image? _activeCompetitionImageTemplate;

    [Authored]
    internal Image? _inactiveCompetitionImageTemplate;

    [Authored]
    internal Transform? _competitionsParentTransform;

    /// <summary>Distance between the marks of competitions that start at the same time, as a fraction of the bar's width.</summary>
    [Authored]
    internal float _sameCompetitionDatesOffset = 0.03f;

    private readonly List<Image> _competitionImages = [];
    private DateTime _startTime = DateTime.MinValue;
    private DateTime _endTime = DateTime.MinValue;
    private QuorLeagueProfile? _profile;
    private bool _initializing;

    private float SeasonSeconds => (float)(_endTime - _startTime).TotalSeconds;

    public override void Init(QuorLeagueProfile? profile)
    {
        if (profile is null)
            return;
        _profile = profile;
        _startTime = profile.StartDate;
        _endTime = EventHelpers.GetDelayedLeagueEndDate(profile);
        if (_progressBar != null)
            _progressBar.Kind = ImageKind.Filled;
        _initializing = true;
        ShowTime();
    }

    protected override void OnFrame()
    {
        ShowTime();
        if (!_initializing)
            return;
        // The bar has its final width now.
        _initializing = false;
        InitCompetitionImages(_profile, SeasonSeconds);
    }

    protected override void OnDestroy()
    {
        _competitionImages.Clear();
        _profile = null;
    }

    private void ShowTime()
    {
        if (_progressBar == null || _endTime <= _startTime)
            return;
        float part = Maths.Clamp01((float)(ZorvikTime.UtcNow - _startTime).TotalSeconds / SeasonSeconds);
        // Skip changes that wouldn't be visible.
        if (_initializing || MathF.Abs(part - _progressBar.FillAmount) > MinStep)
            _progressBar.FillAmount = part;
    }

    /// <param name="seasonDateDiff">Duration of the season in seconds.</param>
    private void InitCompetitionImages(QuorLeagueProfile? profile, float seasonDateDiff)
    {
        foreach (Image image in _competitionImages)
            if (image != null)
                Destroy(image.SceneObject);
        _competitionImages.Clear();
        if (profile is null || _progressBar == null || seasonDateDiff <= 0f)
            return;
        DateTime previous = DateTime.MinValue;
        int same = 0;
        DateTime now = ZorvikTime.UtcNow;
        foreach (QuorEventProfile competition in profile.Events.OrderBy(static each => each.StartDate))
        {
            same = competition.StartDate == previous ? same + 1 : 0;
            previous = competition.StartDate;
            bool isActive = competition.StartDate <= now && now < EventHelpers.GetDelayedEventRankedEndDate(competition);
            Image? template = isActive ? _activeCompetitionImageTemplate : _inactiveCompetitionImageTemplate;
            if (template == null)
                continue;
            Image image = Clone(template, _competitionsParentTransform.Alive ?? template.Transform.Parent);
            image.SceneObject.SetActive(true);
            UiRect place = image.UiRect;
            place.AnchorMin = place.AnchorMin with { X = 0f };
            place.AnchorMax = place.AnchorMax with { X = 0f };
            float part = (float)(competition.StartDate - _startTime).TotalSeconds / seasonDateDiff + same * _sameCompetitionDatesOffset;
            place.AnchoredPosition = place.AnchoredPosition with { X = Maths.Clamp01(part) * _progressBar.UiRect.Size.X };
            _competitionImages.Add(image);
        }
    }
}
