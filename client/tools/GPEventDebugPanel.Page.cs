using SeasonalContent;
using Zorvik.Kivo.Event.UI;

namespace Zorvik.Kivo.Event.Debug;

// The page for the selected season and grand prix.
internal sealed partial class GPEventDebugPanel
{
    private const int VisibleSeries = 3;
    private const float SeriesHeight = 30f;
    private const float FontSize = 14f;

    private static readonly Vector2 _topLeft = new(0f, 1f);
    private static readonly Color _buttonColor = new(0.2f, 0.23f, 0.29f, 1f);

    private string DescribeSeason()
    {
        if (_selectedSeasonAgent is not { } season)
            return "No season";
        string end = season.UtcEnd == DateTime.MaxValue ? "" : $", until {season.UtcEnd:g}";
        return $"{_selectedSeasonIndex + 1} of {Events?.ActiveSeasonAgents.Count}: {season.ContentDescription?.Name}{end}";
    }

    /// <summary>Stores the profile, and updates the page if it is still open.</summary>
    private void RefreshUI(GPEventProfile? profile)
    {
        LogLine($"Refresh UI, EventProfile is {(profile is null ? "null" : "OK")}");
        _eventProfile = profile;
        if (!_isShown)
            return;
        _championshipTitleText.Text = DescribeSeason();
        bool isLoaded =
            _selectedSeasonAgent is not null
            && _selectedSeasonAgent == Events?.CurSeasonAgent
            && Events?.SeasonalContentProfiles is not null;
        _loadChampionshipButton.SceneObject.SetActive(_selectedSeasonAgent is not null && !isLoaded);
        _eventTitleText.Text = isLoaded ? _eventDescription?.LocalizedName ?? "No Event" : "";
        if (!isLoaded || _eventDescription is null)
        {
            HideSeriesControls();
            return;
        }
        _joinEventButton.Interactable = FindStatus() is GPEventHelper.EventStatus.ToJoin or GPEventHelper.EventStatus.ToRetry;
        _seriesPreviewList.SceneObject.SetActive(true);
        _seriesPreviewList.Initialize(_eventDescription, profile);
        _previousEventButton.SceneObject.SetActive(true);
        _nextEventButton.SceneObject.SetActive(true);
        InitSeriesControls(profile);
    }

    private void HideSeriesControls()
    {
        _joinEventButton.Interactable = false;
        _seriesPreviewList.SceneObject.SetActive(false);
        _previousEventButton.SceneObject.SetActive(false);
        _nextEventButton.SceneObject.SetActive(false);
        InitSeriesControls(null);
    }

    private void InitSeriesControls(GPEventProfile? profile)
    {
        _qualifControl.SetActive(profile is not null);
        _raceControl.SetActive(profile is not null);
        foreach (GPEventSerieProfile serie in profile?.Series ?? [])
        {
            GPEventSessionProfile? session = serie.SessionProfiles.Find(static session => !session.Locked)
                ?? serie.SessionProfiles.LastOrDefault();
            (serie.SessionProfiles.FirstOrDefault()?.Type == KivoEventObjectiveType.Time ? _qualifControl : _raceControl).Init(
                serie,
                session?.GPEventSessionDescriptionUID ?? -1
            );
        }
    }

    private static GPEventSeriesPreviewListUI MakeSeriesPreviewList(DeveloperWindow page)
    {
        var column = page.AddRow(VisibleSeries * SeriesHeight).SceneObject.AddComponent<VerticalLayout>();
        column.ControlsHeight = false;
        column.ExpandsWidth = true;
        UiRect line = DeveloperOverlay.Add(column.Transform, "Series");
        line.SizeDelta = new Vector2(0f, SeriesHeight);
        var item = line.SceneObject.AddComponent<GPEventSeriesPreviewItemUI>();
        item._backgroundImage = line.SceneObject.AddComponent<Image>();
        item._backgroundEnabledColor = _buttonColor;
        item._backgroundDisabledColor = Color.Black;
        item._gradientCompletedImage = AddCell(line, 0f, 0.01f).SceneObject.AddComponent<Image>();
        item._gradientCompletedImage.Color = item._seriesCompletedColor;
        item._serieTitleText = Write(line, 0.02f, 0.3f);
        item._dateValueText = Write(line, 0.3f, 0.65f);
        item._serieScoreText = Write(line, 0.65f, 1f);

        var chips = AddCell(line, 0.65f, 1f).SceneObject.AddComponent<HorizontalLayout>();
        chips.ExpandsWidth = true;
        chips.ExpandsHeight = true;
        UiRect chip = DeveloperOverlay.Add(chips.Transform, "Session");
        var status = chip.SceneObject.AddComponent<GPEventSessionStatusUI>();
        status._sessionStatusImage = [chip.SceneObject.AddComponent<Image>()];
        status._sessionNumberText = Write(chip, 0f, 1f);
        status._sessionOutline = AddCell(chip, 0f, 1f).SceneObject;
        item._sessionsStatus = chips.SceneObject.AddComponent<GPEventSessionStatusListUI>();
        item._sessionsStatus._sessionStatusRoot = chips.Transform;
        item._sessionsStatus._sessionStatusModel = status;
        chip.SceneObject.SetActive(false);

        var list = column.SceneObject.AddComponent<GPEventSeriesPreviewListUI>();
        list._seriesPreviewRoot = column.Transform;
        list._seriesPreviewModel = item;
        line.SceneObject.SetActive(false);
        return list;
    }

    private static Label Write(UiRect parent, float left, float right)
    {
        var label = AddCell(parent, left, right).SceneObject.AddComponent<Label>();
        label.FontSize = FontSize;
        label.Alignment = UiAnchor.MiddleLeft;
        label.Wraps = false;
        return label;
    }

    private static UiRect AddCell(UiRect parent, float left, float right)
    {
        UiRect place = DeveloperOverlay.Add(parent, "Part");
        place.Pivot = _topLeft;
        place.Set(new Vector2(left, 0f), new Vector2(right, 1f), Vector2.Zero, Vector2.Zero);
        return place;
    }
}
