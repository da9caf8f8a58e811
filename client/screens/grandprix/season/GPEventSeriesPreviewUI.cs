using SeasonalContent;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Shows the series of a grand prix as cards.</summary>
public sealed class GPEventSeriesPreviewListUI : Component
{
    [Authored]
    internal Transform _seriesPreviewRoot = null!;

    [Authored]
    internal GPEventSeriesPreviewItemUI _seriesPreviewModel = null!;

    private readonly List<GPEventSeriesPreviewItemUI> _items = [];

    public void Initialize(GPEventDescription? eventDescription, GPEventProfile? eventProfile)
    {
        ClearSeriesPreviews();
        for (int i = 0; i < eventDescription?.GPEventSeries.Count; i++)
            CreateSeriePreviewItem(eventDescription.GPEventSeries[i], eventProfile?.Series.ElementAtOrDefault(i));
    }

    public void ClearSeriesPreviews()
    {
        foreach (GPEventSeriesPreviewItemUI item in _items)
            EngineObject.Destroy(item.SceneObject);
        _items.Clear();
    }

    public GPEventSeriesPreviewItemUI CreateSeriePreviewItem(GPEventSerie serie, GPEventSerieProfile? serieProfile)
    {
        GPEventSeriesPreviewItemUI item = EngineObject.Clone(_seriesPreviewModel, _seriesPreviewRoot);
        item.SceneObject.SetActive(true);
        _items.Add(item);
        item.Initialize(serie, serieProfile);
        return item;
    }
}

/// <summary>A series with its date. Also shows the points of a completed series, or the status of each session of a series that has begun.</summary>
public sealed class GPEventSeriesPreviewItemUI : Component
{
    [Authored]
    internal Label _serieTitleText = null!;

    [Authored]
    internal Label _dateValueText = null!;

    [Authored]
    internal Label _serieScoreText = null!;

    [Authored]
    internal GPEventSessionStatusListUI _sessionsStatus = null!;

    [Authored]
    internal Image _backgroundImage = null!;

    /// <summary>Shown on the card of a completed series.</summary>
    [Authored]
    internal Image _gradientCompletedImage = null!;

    [Authored]
    internal Image? _patternImage;

    [Authored]
    internal Image? _gradientImage;

    [Authored]
    internal Color _backgroundEnabledColor = Color.White;

    [Authored]
    internal Color _backgroundDisabledColor = Color.White;

    [Authored]
    internal Color _seriesCompletedColor = Color.Green;

    [Authored]
    internal Color _patternEnabledColor = Color.White;

    [Authored]
    internal Color _patternDisabledColor = Color.White;

    [Authored]
    internal Color _gradientEnabledColor = Color.White;

    [Authored]
    internal Color _gradientDisabledColor = Color.White;

    public void Initialize(GPEventSerie serie, GPEventSerieProfile? serieProfile)
    {
        bool hasBegan = serie.HasBegan(SeasonalManager.GetSeasonalUTCNow());
        bool isCompleted = serieProfile is { Completed: true };
        if (hasBegan && serieProfile is { Locked: false } or { Completed: true })
            SetupEnabled();
        else
            SetupDisabled();
        _serieTitleText.Text = GPEventHelper.GetSerieTypeNameLocalized(serie.SerieType);
        _dateValueText.Text = $"{serie.UTCStart:D}";
        _serieScoreText.SceneObject.SetActive(isCompleted);
        _serieScoreText.Text = $"{serieProfile?.Points}<sub>pts</sub>";
        _gradientCompletedImage.SceneObject.SetActive(isCompleted);
        if (!isCompleted && hasBegan)
            InitializeSessions(serie, serieProfile);
    }

    public void SetupEnabled() => SetColors(_backgroundEnabledColor, _patternEnabledColor, _gradientEnabledColor);

    public void SetupDisabled() => SetColors(_backgroundDisabledColor, _patternDisabledColor, _gradientDisabledColor);

    private void SetColors(Color background, Color pattern, Color gradient)
    {
        _backgroundImage.Color = background;
        if (_patternImage != null)
            _patternImage.Color = pattern;
        if (_gradientImage != null)
            _gradientImage.Color = gradient;
    }

    private void InitializeSessions(GPEventSerie serie, GPEventSerieProfile? profile)
    {
        if (profile is null)
            return;
        int current = serie.GetGPEventSessionDescriptionIndex(profile.CurSessionUID);
        for (int i = 0; i < serie.SessionUIDs.Count; i++)
        {
            _sessionsStatus.SetEventSessionStatus(
                i,
                $"{serie.SerieType.ToString()[0]}{i + 1}",
                !profile.Locked && i < current ? _seriesCompletedColor : Color.Black
            );
        }
    }
}

/// <summary>Shows a chip for each session of a series, one of which can be selected.</summary>
public sealed class GPEventSessionStatusListUI : Component
{
    private const int None = -1;

    [Authored]
    internal Transform _sessionStatusRoot = null!;

    /// <summary>A different template for the first session.</summary>
    [Authored]
    internal GPEventSessionStatusUI? _firstSessionStatusModel;

    [Authored]
    internal GPEventSessionStatusUI _sessionStatusModel = null!;

    private readonly Dictionary<int, GPEventSessionStatusUI> _sessionStatusList = [];

    public int SelectedIndex { get; private set; } = None;

    public void SetEventSessionStatus(int index, string title, Color color)
    {
        if (!_sessionStatusList.TryGetValue(index, out GPEventSessionStatusUI? chip))
        {
            GPEventSessionStatusUI model =
                _sessionStatusList.Count == 0 && _firstSessionStatusModel != null ? _firstSessionStatusModel : _sessionStatusModel;
            chip = EngineObject.Clone(model, _sessionStatusRoot);
            _sessionStatusList[index] = chip;
            chip.SceneObject.SetActive(true);
        }
        chip.SetSessionStatus(index, title, color);
    }

    public void SelectItem(int index)
    {
        if (index != SelectedIndex)
            UnselectAllSelectItems();
        if (_sessionStatusList.TryGetValue(index, out GPEventSessionStatusUI? chip))
        {
            chip.Select();
            SelectedIndex = index;
        }
        else
            Logger.LogWarning(nameof(GPEventSessionStatusListUI), $"No session item with index {index}");
    }

    /// <summary>Returns the index of the previous session. For the first session, returns the last unlocked one.</summary>
    public int GetPreviousItemIndex(int nextUnlocked) => (SelectedIndex + nextUnlocked) % (nextUnlocked + 1);

    public int SelectPreviousItem(int nextUnlocked)
    {
        int previous = GetPreviousItemIndex(nextUnlocked);
        SelectItem(previous);
        return previous;
    }

    public void UnselectAllSelectItems()
    {
        foreach (GPEventSessionStatusUI chip in _sessionStatusList.Values)
            chip.UnSelect();
    }
}

/// <summary>One session in the colour of its status.</summary>
public sealed class GPEventSessionStatusUI : Component
{
    [Authored]
    internal Label _sessionNumberText = null!;

    [Authored]
    internal List<Image> _sessionStatusImage = [];

    [Authored]
    internal SceneObject _sessionOutline = null!;

    private Color _color = Color.Black;

    public int Index { get; private set; } = -1;

    public void SetSessionStatus(int index, string text, Color color)
    {
        Index = index;
        _color = color;
        _sessionNumberText.Text = text;
        foreach (Image image in _sessionStatusImage)
            image.Color = color;
        UnSelect();
    }

    public void Select() => Show(isSelected: true);

    public void UnSelect() => Show(isSelected: false);

    private void Show(bool isSelected)
    {
        _sessionOutline.SetActive(isSelected);
        _sessionNumberText.Color =
            isSelected ? Color.Red
            : _color == Color.Black ? Color.Grey
            : Color.Black;
    }
}
